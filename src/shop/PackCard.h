// A pack of the shop: its picture, name, goods and price. Once it is paid it comes forward and opens, and its goods fly to where
// they are counted.
#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "shop/ProductCard.h"

namespace game {

class PackCard : public ProductCard {
public:
    Ref<Label> title;
    Ref<SceneNode> forSale, paid; // one of them is seen
    Ref<SceneNode> light;         // of the second: it comes out of the open pack
    Ref<Canvas> front;            // on while it lies above all else of the shop

    static void describe(Describe<PackCard>&);

protected:
    void onProductModelChanged(Sender sender, const Product& previous) override;
    void purchasingCompleted(Sender sender) override;
    std::string picturesFolder() const override { return "shop/"; }
    void onPaidOut() override;
};

}
