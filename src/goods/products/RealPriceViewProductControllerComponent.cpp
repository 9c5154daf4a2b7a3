/*
 * Asks billing for the price of the current product until a fitting answer comes, and writes it
 * into whichever of the three labels are set. A new product starts this over: the old subscription
 * is dropped, the question put, and a placeholder shown unless the answer came at once. From then
 * on onFrame() repeats the question, until purchasableItemInformationObtained() sets isKnown_.
 */
#include "goods/products/RealPriceViewProductControllerComponent.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Time.h"
#include "goods/products/PriceText.h"

namespace game {

DESCRIBE(RealPriceViewProductControllerComponent) {
    using View = RealPriceViewProductControllerComponent;
    d.base<ProductControllerComponent>();
    d.field("priceLabel", &View::priceLabel);
    d.field("priceLabel2", &View::priceLabel2);
    d.field("priceLabelUI", &View::priceLabelUI);
    d.field("usePriceLabelTemplate", &View::usePriceLabelTemplate);
    d.field("localizePriceLabelTemplate", &View::localizePriceLabelTemplate);
    d.field("priceLabelTemplate", &View::priceLabelTemplate);
    d.field("_loaderResource", &View::loaderResource);
}

void RealPriceViewProductControllerComponent::onCreate() {
    priceLoader_ = Assets::load<SceneNode>(loaderResource);
}

void RealPriceViewProductControllerComponent::onProductModelChanged(Sender sender, const Product& previous) {
    ProductControllerComponent::onProductModelChanged(sender, previous);
    // Cleared before ask(), since the answer may arrive within that call. The check after it then
    // keeps the placeholder from overwriting the price.
    isKnown_ = false;
    stopAsking();
    ask();
    if (!isKnown_) updateRealPriceView("");
}

void RealPriceViewProductControllerComponent::ask() {
    constexpr double pause = 1; // seconds; the store may still be opening
    // Set even if billing is absent, so that too is tried again only after the pause. Asked at
    // 5.0, it asks next in the first frame from 6.0 on. Unscaled time keeps this going while the
    // game's time stands still.
    nextQuestion_ = Time::unscaled() + pause;
    auto billing = D::i<BillingManager>();
    if (billing && product()) billing->updateProductDetails(PriceType::RealCurrency, product(), *this);
}

void RealPriceViewProductControllerComponent::stopAsking() {
    if (auto billing = D::i<BillingManager>())
        billing->unsubscribeFromProductInfoEvent(*this, PriceType::RealCurrency);
}

void RealPriceViewProductControllerComponent::onFrame() {
    if (isKnown_ || !product() || Time::unscaled() < nextQuestion_) return;
    // The old question is withdrawn first, so that repeating it doesn't leave this observer
    // subscribed several times.
    stopAsking();
    ask();
}

void RealPriceViewProductControllerComponent::purchasableItemInformationObtained(
    const IPurchasableProduct& product, const BaseProductPrice& price, PriceType) {
    // Names are compared, not objects, so a late answer for the previous product is dropped. After
    // an empty price isKnown_ stays false and the asking goes on.
    if (price.value.empty() || !this->product() || product.productName != this->product()->productName)
        return;
    isKnown_ = true;
    updateRealPriceView(PriceText::shown(price.value));
}

void RealPriceViewProductControllerComponent::updateRealPriceView(const std::string& price) {
    // Each update starts without loaders; the list is emptied before they are destroyed.
    for (auto& loader : std::exchange(createdLoaders_, {}))
        if (loader) destroy(loader);
    // With priceLabel2 the text stays empty, to leave room for the loader. Without it, a template
    // "Only {0}" gives "Only …" until the price is known.
    std::string text = price.empty() && !priceLabel2 ? "…" : price;
    if (usePriceLabelTemplate)
        text = Text::format(
            localizePriceLabelTemplate ? Localization::get(priceLabelTemplate) : priceLabelTemplate, text);
    if (priceLabel) priceLabel->text = text;
    if (priceLabelUI) priceLabelUI->text = text;
    if (priceLabel2) priceLabel2->text = text;
    if (priceLabel2 && text.empty()) showLoader(priceLabel2);
    tellShown();
}

void RealPriceViewProductControllerComponent::showLoader(const Ref<Label>& label) {
    if (priceLoader_) createdLoaders_.push_back(instantiate(priceLoader_, label->node()));
}

// Billing must not go on calling an observer that is gone.
void RealPriceViewProductControllerComponent::onDestroy() { stopAsking(); }

}
