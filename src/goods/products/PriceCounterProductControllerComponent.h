// The price in gold.
#pragma once

#include "engine/draw/WorldText.h"
#include "engine/ui/Label.h"
#include "goods/products/ProductControllerComponent.h"

namespace game {

// Either text may be left unset; the price goes to those that are there. It follows the product
// through the controller's productModelChanged event.
class PriceCounterProductControllerComponent : public ProductControllerComponent {
public:
    Ref<Label> priceLabel;
    Ref<WorldText> priceMesh;

    static void describe(Describe<PriceCounterProductControllerComponent>&);

protected:
    void onProductModelChanged(Sender sender, const Product& previous) override;
};

}
