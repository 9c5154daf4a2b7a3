// A reward on the bar of a constellation: what it is, or a gift where it is several things. When its star is lit it is held up,
// and flies to where it is counted.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"
#include "lobby/panels/PopupRewardObject.h"

namespace game {

class DarkModeRewardView : public Scriptlet {
public:
    Ref<ResourceViewFactoryMap> goods;
    Ref<SceneNode> gift, check;
    Ref<SceneNode> reward; // a PopupRewardObject, copied

    void setup(const std::shared_ptr<ProductModel>& product, int unitCount);
    const std::shared_ptr<ProductModel>& productModel() const { return product_; }
    int unitCount() const { return unitCount_; } // levels up to it
    void updatePosition(Vec2 start, Vec2 end, int totalCount);
    // It was paid in this frame.
    Steplet showRewardObject(Ref<SceneNode> place);

    static void describe(Describe<DarkModeRewardView>&);

private:
    static constexpr double longest = 7; // seconds until nobody waits for it any more

    std::shared_ptr<ProductModel> product_;
    int unitCount_ = 0;
    bool isHeldUp_ = false;
};

}
