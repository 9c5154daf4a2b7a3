// What the shop sells for gold. Where the player can't use it yet, or has all of it, it says so in place of the price.
#pragma once

#include "engine/ui/Label.h"
#include "shop/ProductCard.h"

namespace game {

class GoldCard : public ProductCard {
public:
    Ref<SceneNode> buyButton, lock;
    Ref<Label> note;

    void onFrame() override;
    static void describe(Describe<GoldCard>&);

protected:
    void onProductModelChanged(Sender sender, const Product& previous) override;
    std::string picturesFolder() const override { return "shop/"; }
    std::string openingSound() const override { return "amuletClick"; }
    void purchasingCompleted(Sender sender) override;
    void onPaidOut() override;

private:
    void showMissing();

    int opensWith_ = 0;
    int64_t missing_ = 0; // lives that are seen on the card
};

}
