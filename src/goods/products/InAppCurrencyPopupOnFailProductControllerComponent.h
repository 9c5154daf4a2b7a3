// Leads who has too little gold for the product to the shop.
#pragma once

#include "goods/products/ProductControllerComponent.h"

namespace game {

class InAppCurrencyPopupOnFailProductControllerComponent : public ProductControllerComponent {
public:
    static void describe(Describe<InAppCurrencyPopupOnFailProductControllerComponent>&);

protected:
    void purchasingFailed(Sender sender) override;
};

}
