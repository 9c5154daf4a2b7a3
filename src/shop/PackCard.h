// A pack of the shop: its picture, name, goods and price. Once it is paid it comes forward and opens, and its goods fly to where
// they are counted.
#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "goods/products/ProductControllerComponent.h"
#include "goods/views/FlyingRewardAnimation.h"
#include "goods/views/GoodsRow.h"

namespace game {

class PackCard : public ProductControllerComponent {
public:
    static constexpr double openingTime = 0.3; // seconds from the payment to the first thing that leaves

    Ref<Image> picture;
    Ref<Label> title;
    Ref<GoodsRow> onlyRow, fewRow, upperRow, lowerRow; // one alone, up to three, or more in two rows
    Ref<ResourceViewFactoryMap> gifts;                 // the templates of what flies out of the picture
    Ref<SceneNode> forSale, paid;                      // one of them is seen
    Ref<SceneNode> light;                              // of the second: it comes out of the open pack
    Ref<Canvas> front;                                 // on while it lies above all else of the shop

    static void describe(Describe<PackCard>&);

protected:
    void onProductModelChanged(Sender sender, const Product& previous) override;
    void purchasingBegan(Sender sender) override;
    void purchasingCompleted(Sender sender) override;
    void purchasingFailed(Sender) override { counters_.release(); }
    void purchasingCanceled(Sender) override { counters_.release(); }

private:
    void showGoods();
    void showPicture(const std::string& state) const;
    void payOut();
    void onPaidOut();
    void stepBack();

    Lock counters_; // count when something lands, not before
    std::shared_ptr<FlyingRewardAnimation> flight_;
};

}
