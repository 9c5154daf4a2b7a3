/*
 * Loads the sprites of offer products by name and hangs them as images under a given node.
 */
#include "shop/offers/ProductIconFactory.h"

#include "core/log/DebugConsole.h"
#include "engine/assets/Assets.h"
#include "engine/ui/UiRect.h"

namespace game {

Ref<Sprite> ProductIconFactory::loadIcon(const std::string& name) {
    auto icon = Assets::load<Sprite>("offers/" + name);
    if (!icon) DebugConsole::log("Failed to load offer icon offers/" + name, LogType::Error);
    return icon;
}

Ref<Image> ProductIconFactory::createIcon(const OfferProduct& product, const Ref<SceneNode>& parent) {
    auto sprite = product.iconBlueprintName.empty() ? nullptr : loadIcon(product.iconBlueprintName);
    // Checked before the node is created, so that a missing picture leaves no empty node under the
    // parent.
    if (!sprite) return nullptr;
    auto node = SceneNode::create(product.iconBlueprintName, parent);
    node->add<UiRect>()->setSizeDelta(sprite->size());
    auto icon = node->add<Image>();
    icon->sprite = sprite;
    // Touches are left to what lies around or below, such as a button that holds the icon.
    icon->takesTouches = false;
    return icon;
}

}
