// Sells some of one boost, for gold. In a level it goes when that doesn't count any more.
#pragma once

#include "goods/products/BaseProductController.h"
#include "goods/views/GoodsRow.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class BuyInGameBoostPopup : public VexelUIPopup {
public:
    Ref<GoodsRow> boostViewParent;                // shows what one gets
    Ref<BaseProductController> productController; // the button

    void setup(const std::string& productName); // in place of the one that the template names

    void onStart() override;
    static void describe(Describe<BuyInGameBoostPopup>&);

private:
    void showGoods() const;
};

}
