// Says what a reward on the bar holds.
#pragma once

#include "data/products/ProductModel.h"
#include "engine/ui/UiRect.h"
#include "goods/views/GoodsRow.h"

namespace game {

class DarkModeRewardBlob : public Scriptlet {
public:
    Ref<GoodsRow> goods;
    Ref<UiRect> body;          // as wide as they are
    Ref<SceneNode> blobCursor; // stands below the reward

    void show(Vec3 position, const ProductModel& product);
    void hide() { node()->setActive(false); }

    static void describe(Describe<DarkModeRewardBlob>&);
};

}
