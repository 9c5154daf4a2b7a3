// What an offer sells, beside its RealCurrencyProductController. It lies down when it comes, and pays out like a pack of the shop.
#pragma once

#include "shop/ProductCard.h"

namespace game {

class OfferCard : public ProductCard {
public:
    Ref<SceneNode> tag; // says how much is saved; may be absent
    bool opens = false; // its picture is empty once it is bought: where other things are still for sale

    bool isPayingOut() const { return isPayingOut_; } // until the goods have arrived
    void showBought();                                // earlier

    static void describe(Describe<OfferCard>&);

protected:
    void onProductModelChanged(Sender sender, const Product& previous) override;
    void purchasingCompleted(Sender sender) override;
    std::string picturesFolder() const override { return "offers/"; }
    std::string openingSound() const override { return "lid_opens"; }
    void onPaidOut() override { isPayingOut_ = false; }

private:
    bool isPayingOut_ = false, isBought_ = false;
};

}
