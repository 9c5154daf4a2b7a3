// "30%". Without a discount there is nothing to see.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class DiscountLabel : public Scriptlet {
public:
    Ref<Label> discountText;
    std::vector<Ref<SceneNode>> discountArt;

    void setDiscount(int discountValue);

    static void describe(Describe<DiscountLabel>&);
};

}
