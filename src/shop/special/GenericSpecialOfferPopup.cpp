#include "shop/special/GenericSpecialOfferPopup.h"

#include "app/login/OperationAllowanceContainer.h"
#include "core/i18n/Localization.h"
#include "core/i18n/UILocalize.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/Resources.h"
#include "goods/views/RewardViews.h"
#include "shop/special/SpecialOfferSale.h"
#include "shop/special/SpecialOfferUserData.h"

namespace game {

using OfferType = SpecialOfferModel::OfferType;

DESCRIBE(GenericSpecialOfferPopup) {
    using P = GenericSpecialOfferPopup;
    d.base<VexelUIPopup>().implements<ISpecialOfferPopup>();
    d.field("productController", &P::productController);
    d.field("fullPriceProductController", &P::fullPriceProductController);
    d.field("card", &P::card);
    d.field("resourceFactory", &P::resourceFactory);
    d.field("onlyCoinsResourceFactory", &P::onlyCoinsResourceFactory);
    d.field("timerObjects", &P::timerObjects);
    d.field("timerView", &P::timerView);
    d.field("discountLabel", &P::discountLabel);
    d.field("title", &P::title);
    d.field("description", &P::description);
}

std::string GenericSpecialOfferPopup::realCurrencyProduct() const {
    return offerModel_->productNames().at(0).left;
}

void GenericSpecialOfferPopup::setup(std::shared_ptr<SpecialOfferModel> offer) {
    offerModel_ = std::move(offer);
    if (auto allowance = D::i<OperationAllowanceContainer>()) sync_ = allowance->holdServerSync();
    if (productController) initProductController();
    makeDescription();
    if (discountLabel) discountLabel->setDiscount(offerModel_->discount);
    if (timerView) startTimer();
}

void GenericSpecialOfferPopup::initProductController() {
    if (!SpecialOfferSale::setup(productController, offerModel_, realCurrencyProduct(), 0)) return;
    productController->purchasingCompleted.add({this, &GenericSpecialOfferPopup::onPurchasingCompleted});
    auto& fullPriceProduct = offerModel_->productNames().at(0).right;
    if (fullPriceProductController && !fullPriceProduct.empty())
        fullPriceProductController->updateProduct(fullPriceProduct);
    auto goods = productController->product()->applicableModifications();
    bool isGold = goods.size() == 1 && goods[0]->model_name_id == Resources::goldResourceName;
    if (onlyCoinsResourceFactory) {
        resourceFactory->node()->setActive(!isGold);
        onlyCoinsResourceFactory->node()->setActive(isGold);
    }
    makeRewardView(productController->product(),
                   isGold && onlyCoinsResourceFactory ? onlyCoinsResourceFactory : resourceFactory);
}

void GenericSpecialOfferPopup::makeRewardView(const std::shared_ptr<ProductModel>& product,
                                              const Ref<ResourceViewFactoryMap>& factory) {
    RewardViews::show(product, factory);
}

void GenericSpecialOfferPopup::makeDescription() {
    localizeString(offerModel_->title, title);
    localizeString(offerModel_->description, description);
}

void GenericSpecialOfferPopup::localizeString(const std::string& key, const Ref<Label>& label) {
    if (!label || key.empty() || !Localization::exists(key)) return;
    label->text = Localization::get(key);
    if (auto own = label->node()->get<UILocalize>()) own->setEnabled(false);
}

void GenericSpecialOfferPopup::startTimer() {
    auto& progress = *offerModel_->userData;
    if (offerModel_->type == OfferType::OneShot ||
        offerModel_->offerPeriodicType == SpecialOfferModel::OfferPeriodicType::Once)
        progress.markTimerAsStarted();
    timer_ = progress.timer();
    for (auto& object : timerObjects) object->setActive(timer_->isActive());
    timer_->timeOutEvent().add({this, &GenericSpecialOfferPopup::onTimeOut});
    timerView->init(timer_);
}

void GenericSpecialOfferPopup::onPurchasingCompleted(Ref<BaseProductController>) {
    isProductBought_ = true;
    offerModel_->userData->markProductAsBought(0);
    productController->purchasingCompleted.remove({this, &GenericSpecialOfferPopup::onPurchasingCompleted});
    if (card)
        card->paidOut.add({this, &GenericSpecialOfferPopup::closeAfterPurchase});
    else
        closeAfterPurchase();
}

void GenericSpecialOfferPopup::onTimeOut() {
    timer_->timeOutEvent().remove({this, &GenericSpecialOfferPopup::onTimeOut});
    if (!isProductBought_) onCloseButton();
}

bool GenericSpecialOfferPopup::isReadyToClose(bool, bool) {
    return !productController || !productController->isPurchasing();
}

void GenericSpecialOfferPopup::onHide(PopupState previous, bool isSilent) {
    sync_.release();
    if (offerModel_ && offerModel_->type == OfferType::OneShot)
        offerModel_->userData->markProductAsBought(0);
    else if (offerModel_ && !offerModel_->userData->timerStartedTimestamp())
        offerModel_->userData->markTimerAsStarted();
    VexelUIPopup::onHide(previous, isSilent);
}

void GenericSpecialOfferPopup::onDestroy() {
    sync_.release();
    if (productController)
        productController->purchasingCompleted.remove(
            {this, &GenericSpecialOfferPopup::onPurchasingCompleted});
    if (timer_) timer_->timeOutEvent().remove({this, &GenericSpecialOfferPopup::onTimeOut});
    VexelUIPopup::onDestroy();
}

}
