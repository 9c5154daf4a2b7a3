#pragma once

#include "engine/base/Lock.h"
#include "goods/products/BaseProductController.h"
#include "goods/views/GoodsRow.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

// Sells some of one boost, for gold. They fly to where it is used.
class BuyInGameBoostPopup : public VexelUIPopup {
public:
    Ref<GoodsRow> boostViewParent;                // shows what one gets
    Ref<BaseProductController> productController; // the button

    void setup(const std::string& productName); // in place of the one that the template names

    void onStart() override;
    void onDestroy() override { counters_.release(); }
    static void describe(Describe<BuyInGameBoostPopup>&);

private:
    void showGoods() const;
    void onBegan(Ref<BaseProductController> button);
    void onBought(Ref<BaseProductController> button);

    Lock counters_; // which wait until what was bought has landed
};

}
