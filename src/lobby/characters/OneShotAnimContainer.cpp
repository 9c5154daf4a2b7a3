/*
 * Finds an animation by the short name in its asset path.
 */
#include "lobby/characters/OneShotAnimContainer.h"

namespace game {

DESCRIBE(OneShotAnimContainer) {
    d.base<Assetlet>();
    d.field("animations", &OneShotAnimContainer::animations);
}

const AssetReference* OneShotAnimContainer::getAnimationByName(const std::string& name) const {
    auto found = std::ranges::find_if(
        animations, [&](const AssetReference& one) { return one.pathToAsset().shortName == name; });
    // Of equal names the first wins; the pointer leads into the list itself.
    return found == animations.end() ? nullptr : &*found;
}

}
