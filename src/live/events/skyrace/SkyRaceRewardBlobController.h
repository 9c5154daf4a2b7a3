// A bubble that says for a moment what is in a chest.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/SceneNode.h"
#include "goods/products/InAppCurrencyProductController.h"

namespace game {

class SkyRaceRewardBlobController : public Scriptlet {
public:
    Ref<InAppCurrencyProductController> productController;
    Ref<SceneNode> productViewRoot; // the bubble

    void initProductModel(std::shared_ptr<ProductModel> product);
    void show(); // a tap on the chest; another one hides it

    static void describe(Describe<SkyRaceRewardBlobController>&);

private:
    void hide() { productViewRoot->setActive(false); }

    std::shared_ptr<ProductModel> product_;
    Tween end_;
};

}
