// Gives its product to who watches a film. Where there are none, its button isn't seen.
#pragma once

#include "goods/adverts/AdShowResult.h"
#include "goods/products/ProductController.h"

namespace game {

class AdsProductController : public ProductController {
public:
    std::string location; // for the adverts' own rules and statistics

    bool isPurchaseAvailable() const override; // a film is ready

    void onStart() override;
    static void describe(Describe<AdsProductController>&);

protected:
    PaidWith paidWith() const override { return PaidWith::Film; }
    void purchaseProduct() override;

private:
    void onShown(const AdShowResult& result, bool isPaid);
};

}
