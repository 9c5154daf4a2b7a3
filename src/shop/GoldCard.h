// What the shop sells for gold. Where the player can't use it yet, or has all of it, it says so in place of the price.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "goods/products/ProductControllerComponent.h"
#include "goods/views/GoodsRow.h"

namespace game {

class GoldCard : public ProductControllerComponent {
public:
    Ref<GoodsRow> goods;
    Ref<Image> picture; // of products that have one of their own, in place of the goods
    Ref<SceneNode> buyButton, lock;
    Ref<Label> note;

    void onFrame() override;
    static void describe(Describe<GoldCard>&);

protected:
    void onProductModelChanged(Sender sender, const Product& previous) override;

private:
    int opensWith_ = 0;
};

}
