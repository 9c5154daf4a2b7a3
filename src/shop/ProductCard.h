// Something that is sold: its picture, what it holds, and how that flies to where it is counted once it is paid.
// The kinds say what else is seen.
#pragma once

#include "engine/ui/Image.h"
#include "goods/products/ProductControllerComponent.h"
#include "goods/views/FlyingRewardAnimation.h"
#include "goods/views/GoodsRow.h"

namespace game {

class ProductCard : public ProductControllerComponent {
public:
    static constexpr double openingTime = 0.3; // seconds from the payment to the first thing that leaves

    Ref<Image> picture;
    Ref<GoodsRow> onlyRow, fewRow, upperRow, lowerRow; // one alone, a few, or more in two rows
    int few = 3;
    Ref<ResourceViewFactoryMap> gifts; // the templates of what flies out of the picture

    void onDestroy() override;
    static void describe(Describe<ProductCard>&);

protected:
    void onProductModelChanged(Sender sender, const Product& previous) override;
    void purchasingBegan(Sender sender) override;
    void purchasingCompleted(Sender sender) override;
    void purchasingFailed(Sender) override { counters_.release(); }
    void purchasingCanceled(Sender) override { counters_.release(); }

    virtual std::string picturesFolder() const = 0;
    virtual std::string openingSound() const { return "packOpens"; }
    void showPicture(const std::string& state); // "_empty" once the goods are out
    virtual void onPaidOut() {}                 // all has arrived

private:
    void showGoods() const;
    void payOut();
    void land();

    UDModifications goods_; // of the purchase that runs, or was the last
    Lock counters_;         // count when something lands, not before
    std::shared_ptr<FlyingRewardAnimation> flight_;
};

}
