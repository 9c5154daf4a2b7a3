#pragma once

#include "engine/draw/WorldText.h"
#include "engine/ui/Label.h"
#include "goods/products/ProductControllerComponent.h"

namespace game {

// The price in gold. It is red while the player has too little.
class PriceCounterProductControllerComponent : public ProductControllerComponent {
public:
    Ref<Label> priceLabel;
    Ref<WorldText> priceMesh;

    void onFrame() override;
    static void describe(Describe<PriceCounterProductControllerComponent>&);

protected:
    void onProductModelChanged(Sender sender, const Product& previous) override;
};

}
