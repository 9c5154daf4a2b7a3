// A link to a picture in a bundle.
#pragma once

#include "engine/assets/Sprite.h"
#include "ui/bundles/AssetReference.h"

namespace game {

class ImageAssetReference : public AssetReference {
public:
    using AssetReference::AssetReference;

    Ref<Sprite> sprite(); // of a texture, the whole of it; absent for what is no picture

    static void describe(Describe<ImageAssetReference>&);
};

}
