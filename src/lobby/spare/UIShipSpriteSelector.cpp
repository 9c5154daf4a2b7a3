/*
 * Picks a ship picture by the player's lives. onCreate finds the lives, listens for changes of
 * their number and unlimited time, and collects the thresholds; wantedName turns all this into a
 * name, and update loads a picture only if that name differs from the one shown.
 */
#include "lobby/spare/UIShipSpriteSelector.h"

#include "core/registry/ComponentProvider.h"
#include "data/products/ProductModel.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/assets/Assets.h"

namespace game {

DESCRIBE(UIShipSpriteSelector) {
    d.base<Scriptlet>();
    d.field("_products", &UIShipSpriteSelector::products).tag("names", "products");
}

void UIShipSpriteSelector::onCreate() {
    auto resources = D::i<BaseResourcesController>();
    lives_ = resources ? resources->getResourceUserData("life") : nullptr;
    if (!lives_) return;
    for (auto* change : {&lives_->infiniteUntilChangedEvent, &lives_->valueChangedEvent})
        listen(*change, {this, &UIShipSpriteSelector::onChanged});
    for (auto& name : products)
        if (auto product = D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(name)) {
            auto modifications = product->modifications();
            UDChange first = modifications.empty() ? UDChange() : modifications[0]->change;
            // A set value goes before a delta; with neither, the threshold is 0.
            expireDates_.push_back(first.value ? *first.value : first.delta.value_or(0));
        }
}

// Needs lives_, which update checks first. Limited lives are held between 1 and 5, so 0 gives
// ship_lim_1 and 7 gives ship_lim_5.
std::string UIShipSpriteSelector::wantedName() const {
    if (!lives_->isInfinited()) return "ship_lim_" + std::to_string(std::clamp(lives_->value(), 1, 5));
    int picture = 0;
    // The last threshold passed wins, so they have to rise. With 0, 3600 and 86400, a time of 1800
    // gives 1, 5000 gives 2, and 90000 gives 3, cut to 2 below.
    for (size_t i = 0; i < expireDates_.size(); i++)
        if (lives_->infiniteExpireTime() > expireDates_[i]) picture = int(i) + 1;
    return "ship_unlim_" + std::to_string(std::min(picture, 2));
}

void UIShipSpriteSelector::update() {
    if (!lives_) return;
    std::string name = wantedName();
    if (name == shipTextureName_) return;
    auto sprite = Assets::load<Sprite>(name);
    // Keeps the name of the picture really shown, so the next change tries the missing one again.
    shipTextureName_ = sprite ? name : "ship_lim_5";
    node()->get<Image>()->sprite = sprite ? sprite : Assets::load<Sprite>(shipTextureName_);
}

}
