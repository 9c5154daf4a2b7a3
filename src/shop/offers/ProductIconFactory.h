// The pictures of what offers sell, from content/resources/offers/.
#pragma once

#include "engine/ui/Image.h"
#include "shop/offers/OfferProduct.h"

namespace game {

class ProductIconFactory {
public:
    static Ref<Sprite> loadIcon(const std::string& name);
    // In the middle of its parent, in its own size. Absent: the product names no picture, or one that isn't there.
    static Ref<Image> createIcon(const OfferProduct& product, const Ref<SceneNode>& parent);
};

}
