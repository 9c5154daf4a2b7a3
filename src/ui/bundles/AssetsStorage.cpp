/*
 * Lists the fields of the storages for the description system and turns a stored picture into a
 * sprite.
 */
#include "ui/bundles/AssetsStorage.h"

#include "engine/base/Describe.h"
#include "ui/bundles/ImageAssetReference.h"

namespace game {

DESCRIBE(AssetsStorage) {
    d.base<Assetlet>();
    d.field("assets", &AssetsStorage::assets);
    d.field("assetNames", &AssetsStorage::assetNames);
}
DESCRIBE(SpritesStorage) { d.base<AssetsStorage>(); }
DESCRIBE(RealSpritesStorage) { d.base<SpritesStorage>(); }

Ref<Sprite> SpritesStorage::sprite(std::string_view name) const {
    // The temporary reference has an asset but no link, so an unknown name gives an absent sprite
    // without any load.
    return ImageAssetReference(item(name)).sprite();
}

}
