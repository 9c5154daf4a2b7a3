/*
 * Shows one product of an offer, its full price for comparison and whether it is bought, and
 * passes clicks on to a product controller. init() picks the controller, listens for its completed
 * purchase and takes the bought state from the user data. After a purchase the view sets its own
 * state and raises productBought for the window. The VexelUI kind chooses the controller by the
 * product's currency and leaves the change of its objects to the window.
 */
#include "shop/special/SpecialOfferProductView.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "goods/views/RewardViews.h"
#include "shop/special/SpecialOfferSale.h"
#include "shop/special/SpecialOfferUserData.h"

namespace game {

DESCRIBE(SpecialOfferProductView) {
    using V = SpecialOfferProductView;
    d.base<Scriptlet>();
    d.field("productIndex", &V::productIndex);
    d.field("SaleLabel", &V::saleLabel);
    d.field("FullPrice", &V::fullPrice);
    d.field("productName", &V::productName);
    d.field("realCurrencyProductController", &V::realCurrencyProductController);
    d.field("fullPriceRealCurrencyProductController", &V::fullPriceRealCurrencyProductController);
    d.field("inAppCurrencyProductController", &V::inAppCurrencyProductController);
    d.field("fullPriceInAppCurrencyProductController", &V::fullPriceInAppCurrencyProductController);
    d.field("objectsToShowOnBought", &V::objectsToShowOnBought);
    d.field("objectsToHideOnBought", &V::objectsToHideOnBought);
    d.call("OnPurchaseButtonClicked", &V::onPurchaseButtonClicked);
}
DESCRIBE(SpecialOfferProductViewVexelUI) {
    d.base<SpecialOfferProductView>();
    d.field("resourceFactory", &SpecialOfferProductViewVexelUI::resourceFactory);
    d.field("card", &SpecialOfferProductViewVexelUI::card);
}

void SpecialOfferProductView::init(std::shared_ptr<SpecialOfferModel> offer) {
    // A window may have more views than the offer has products: with two products, the view with
    // index 2 stops here and gets no controller, so its button does nothing.
    if (productIndex >= int(offer->productNames().size())) return;
    auto [product, fullPriceProduct] = offer->productNames()[size_t(productIndex)];
    currentProductController_ = chooseController(product);
    if (!SpecialOfferSale::setup(currentProductController_, offer, product, productIndex)) return;
    currentProductController_->purchasingCompleted.add(
        {this, &SpecialOfferProductView::onPurchasingCompleted});
    makeRewardView(currentProductController_->product());
    initFullPriceProductController(fullPriceProduct);
    if (saleLabel && offer->discount > 0) saleLabel->text = Text::toText(offer->discount);
    if (productName) productName->text = Localization::get(product);
    // Purchases are remembered by index, so a window that is opened again shows what the player
    // bought earlier. The two calls switch the two groups of objects in opposite ways.
    isProductBought_ = offer->userData->isProductBought(productIndex);
    showBoughtObject(isProductBought_);
    showProductViewObjects(!isProductBought_);
}

Ref<BaseProductController> SpecialOfferProductView::chooseController(const std::string&) const {
    // The product's name plays no part here: a controller for real money wins wherever the view
    // has one.
    if (realCurrencyProductController) return realCurrencyProductController;
    return inAppCurrencyProductController;
}

void SpecialOfferProductView::initFullPriceProductController(const std::string& name) {
    // Without a full price product, or with neither of the two places that concern the comparison,
    // there is nothing to prepare.
    if (name.empty() || (!fullPrice && !saleLabel)) return;
    auto product = SpecialOfferSale::find(name);
    if (!product) return;
    Ref<BaseProductController> controller = fullPriceInAppCurrencyProductController;
    // Decided by the full price product itself, so its currency may differ from that of the
    // product on sale.
    if (D::i<BillingManager>()->shouldHaveRealPrice(name))
        controller = fullPriceRealCurrencyProductController;
    if (controller) controller->updateProduct(product);
}

void SpecialOfferProductView::onPurchaseButtonClicked() {
    if (currentProductController_) currentProductController_->tryPurchaseProduct();
}

void SpecialOfferProductView::onPurchasingCompleted(Ref<BaseProductController>) {
    // The state has to be set before productBought is raised, since a listener may ask the view at
    // once whether it is bought.
    isProductBought_ = true;
    showBoughtObject(true);
    showProductViewObjects(false);
    productBought.raise(this);
}

void SpecialOfferProductView::showBoughtObject(bool isBought) {
    for (auto& object : objectsToShowOnBought) object->setActive(isBought);
}

void SpecialOfferProductView::showProductViewObjects(bool isForSale) {
    for (auto& object : objectsToHideOnBought) object->setActive(isForSale);
}

void SpecialOfferProductView::onDestroy() {
    // Undoes the subscription of init(), so that a controller which outlives the view doesn't call
    // into it.
    if (currentProductController_)
        currentProductController_->purchasingCompleted.remove(
            {this, &SpecialOfferProductView::onPurchasingCompleted});
}

void SpecialOfferProductViewVexelUI::init(std::shared_ptr<SpecialOfferModel> offer) {
    SpecialOfferProductView::init(std::move(offer));
    // Only for a purchase from before the window opened; one made now comes through
    // onPurchasingCompleted().
    if (card && isProductBought()) card->showBought();
}

Ref<BaseProductController> SpecialOfferProductViewVexelUI::chooseController(
    const std::string& productName) const {
    Ref<BaseProductController> chosen = realCurrencyProductController, other = inAppCurrencyProductController;
    // For a product paid in the game's currency the two change places, so the real money
    // controller becomes the other one and is hidden. If there is no controller for the game's
    // currency, nothing is swapped and the real money one stays chosen.
    if (!D::i<BillingManager>()->shouldHaveRealPrice(productName) && other) std::swap(chosen, other);
    if (other) other->node()->setActive(false);
    return chosen;
}

void SpecialOfferProductViewVexelUI::makeRewardView(const std::shared_ptr<ProductModel>& product) {
    RewardViews::show(product, resourceFactory);
}

// What is seen of it changes with the window's own pace.
void SpecialOfferProductViewVexelUI::onPurchasingCompleted(Ref<BaseProductController>) {
    // Only the flag changes here. SpecialOfferPopupVexelUI shows the bought objects at once and
    // hides the rest after its animation, and its check for the last purchase relies on this flag.
    isProductBought_ = true;
    productBought.raise(this);
}

}
