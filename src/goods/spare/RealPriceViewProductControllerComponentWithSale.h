// Also says what the product costs without the sale.
#pragma once

#include "goods/products/RealPriceViewProductControllerComponent.h"

namespace game {

class RealPriceViewProductControllerComponentWithSale : public RealPriceViewProductControllerComponent {
public:
    Ref<Label> saleLabel;
    float sale = 0;                // the part of the old price that is saved
    std::string saleLabelTemplate; // "{0}" is the old price, "{1}" what is saved

    static void describe(Describe<RealPriceViewProductControllerComponentWithSale>&);

protected:
    void updateRealPriceView(const std::string& price) override;
};

// The same, with a label for the old price alone.
class RealPriceViewProductControllerComponentWithSaleDivided
    : public RealPriceViewProductControllerComponentWithSale {
public:
    static void describe(Describe<RealPriceViewProductControllerComponentWithSaleDivided>&);
};

}
