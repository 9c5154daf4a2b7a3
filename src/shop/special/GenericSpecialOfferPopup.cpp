/*
 * Fills the window of an offer that sells its first product, follows the purchase, and notes in
 * the offer's user data what came of it. setup() stores the offer first because the steps after it
 * read it, and then passes isForSale() to OfferWindow. A completed purchase arrives in
 * onPurchasingCompleted(), and isReadyToClose() keeps the window open while one is running. When
 * the window hides, onHide() settles the offer according to its type.
 */
#include "shop/special/GenericSpecialOfferPopup.h"

#include "core/i18n/Localization.h"
#include "core/i18n/UILocalize.h"
#include "data/entities/Resources.h"
#include "goods/views/RewardViews.h"
#include "shop/offers/OfferWindow.h"
#include "shop/special/SpecialOfferSale.h"
#include "shop/special/SpecialOfferUserData.h"

namespace game {

using OfferType = SpecialOfferModel::OfferType;

DESCRIBE(GenericSpecialOfferPopup) {
    using P = GenericSpecialOfferPopup;
    d.base<VexelUIPopup>().implements<ISpecialOfferPopup>();
    d.field("productController", &P::productController);
    d.field("fullPriceProductController", &P::fullPriceProductController);
    d.field("resourceFactory", &P::resourceFactory);
    d.field("onlyCoinsResourceFactory", &P::onlyCoinsResourceFactory);
    d.field("timerObjects", &P::timerObjects);
    d.field("timerView", &P::timerView);
    d.field("discountLabel", &P::discountLabel);
    d.field("title", &P::title);
    d.field("description", &P::description);
}

// The offer must have its products before setup(), since at(0) throws on an empty list. `left` is
// the product on sale and `right` the one at full price.
std::string GenericSpecialOfferPopup::realCurrencyProduct() const {
    return offerModel_->productNames().at(0).left;
}

void GenericSpecialOfferPopup::setup(std::shared_ptr<SpecialOfferModel> offer) {
    offerModel_ = std::move(offer);
    if (productController) initProductController();
    makeDescription();
    if (discountLabel) discountLabel->setDiscount(offerModel_->discount);
    if (timerView) startTimer();
    OfferWindow::watch(this, [this] { return isForSale(); });
}

// A purchase ends the sale even when there is time left.
bool GenericSpecialOfferPopup::isForSale() const {
    return !isProductBought_ && offerModel_->userData->remainingTime() > 0;
}

void GenericSpecialOfferPopup::initProductController() {
    // If the sale can't be set up, the rest is left out: no listener, no full price and no view of
    // the goods.
    if (!SpecialOfferSale::setup(productController, offerModel_, realCurrencyProduct(), 0)) return;
    listen(productController->purchasingCompleted, {this, &GenericSpecialOfferPopup::onPurchasingCompleted});
    auto& fullPriceProduct = offerModel_->productNames().at(0).right;
    if (fullPriceProductController && !fullPriceProduct.empty())
        fullPriceProductController->updateProduct(fullPriceProduct);
    auto goods = productController->product()->applicableModifications();
    // Gold counts only when it is alone: a product with just gold goes to
    // onlyCoinsResourceFactory, while gold with a second item goes to resourceFactory.
    bool isGold = goods.size() == 1 && goods[0]->model_name_id == Resources::goldResourceName;
    if (onlyCoinsResourceFactory) {
        // The two views take turns, so one is always switched off. Where onlyCoinsResourceFactory
        // is set, resourceFactory must be set too.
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

// An empty or unknown key leaves the label with the text that it already has.
void GenericSpecialOfferPopup::localizeString(const std::string& key, const Ref<Label>& label) {
    if (!label || key.empty() || !Localization::exists(key)) return;
    label->text = Localization::get(key);
    // Switched off so that it can't replace the text set above.
    if (auto own = label->node()->get<UILocalize>()) own->setEnabled(false);
}

void GenericSpecialOfferPopup::startTimer() {
    auto& progress = *offerModel_->userData;
    // These offers start their time as soon as the window is filled. The others start in onHide(),
    // if nothing has started them before.
    if (offerModel_->type == OfferType::OneShot ||
        offerModel_->offerPeriodicType == SpecialOfferModel::OfferPeriodicType::Once)
        progress.markTimerAsStarted();
    // Comes after the start above, so that an offer that has just begun already shows its timer
    // objects.
    for (auto& object : timerObjects) object->setActive(progress.timer()->isActive());
    timerView->init(progress.timer());
}

void GenericSpecialOfferPopup::onPurchasingCompleted(Ref<BaseProductController>) {
    isProductBought_ = true;
    for (auto& object : timerObjects) object->setActive(false);
    offerModel_->userData->markProductAsBought(0);
}

// Both arguments are ignored: only a running purchase keeps the window open.
bool GenericSpecialOfferPopup::isReadyToClose(bool, bool) {
    return !productController || !productController->isPurchasing();
}

// Hiding marks the product of a OneShot offer as bought whether or not the player paid. Other
// offers get their timer started here if it has no start yet, which also covers windows without a
// timerView. The offer is null when the window hides before setup().
void GenericSpecialOfferPopup::onHide(PopupState previous, bool isSilent) {
    if (offerModel_ && offerModel_->type == OfferType::OneShot)
        offerModel_->userData->markProductAsBought(0);
    else if (offerModel_ && !offerModel_->userData->timerStartedTimestamp())
        offerModel_->userData->markTimerAsStarted();
    VexelUIPopup::onHide(previous, isSilent);
}

}
