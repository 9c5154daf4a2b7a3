// Says that a purchase for money has failed, or that the store doesn't answer.
#pragma once

#include "goods/products/ProductControllerComponent.h"

namespace game {

class PopupOnFailProductControllerComponent : public ProductControllerComponent {
public:
    static void describe(Describe<PopupOnFailProductControllerComponent>&);

protected:
    void purchasingFailed(Sender sender) override;
};

}
