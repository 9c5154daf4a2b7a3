/*
 * Gets an item's sprite through its asset reference and sets the base of 100 pixels per unit
 * against the sprite's own.
 */
#include "dialogue/database/Item.h"

#include "engine/base/Describe.h"

namespace game::parlivo {

DESCRIBE(Item) {
    d.base<Asset>().space("Parlivo");
    d.field("imageSourcePath", &Item::imageSourcePath);
}

Ref<Sprite> Item::itemSprite() const { return AssetReference(imageSourcePath).asset<Sprite>(); }

int Item::reverseTextureScale() const {
    // 50 pixels per unit give 100 / 50 = 2; fractions are rounded up, and no sprite gives 0.
    auto sprite = itemSprite();
    return sprite ? int(std::ceil(baseTexPpu / sprite->pixelsPerUnit)) : 0;
}

}
