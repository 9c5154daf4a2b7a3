/*
 * Asks for the linked asset as a plain Object, since it may be either kind of picture, and wraps a
 * texture in a cached sprite.
 */
#include "ui/bundles/ImageAssetReference.h"

#include "engine/base/Describe.h"
#include "ui/bundles/SpriteUtils.h"

namespace game {

DESCRIBE(ImageAssetReference) { d.base<AssetReference>(); }

Ref<Sprite> ImageAssetReference::sprite() {
    Ref<Object> picture = asset();
    if (auto texture = picture.as<Texture>()) return SpriteUtils::createSprite(texture);
    return picture.as<Sprite>();
}

}
