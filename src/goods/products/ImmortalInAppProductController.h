// Pays what has no button: the prize of an event, a server's gift, what comes with time. A service of the whole program.
//
//   auto product = Products::named("tour_1_low")->asGift();
//   D::i<ImmortalInAppProductController>()->tryPurchaseProduct(product, {.id = "tournament.14.place"});
//
// Any number in a frame. A product without a price costs nothing.
#pragma once

#include "core/ports/IStartService.h"
#include "goods/products/InAppCurrencyProductController.h"

namespace game {

class ImmortalInAppProductController : public Scriptlet, public IStartService {
public:
    using Product = BaseProductController::Product;

    BaseProductController::Listeners onPurchasingCompleted, onPurchasingFailed;

    // Whether it was paid. The event follows when that is saved.
    bool tryPurchaseProduct(const Product& product, const Claim& claim = {});
    bool isPurchasing() const;

    void make() override;
    static void describe(Describe<ImmortalInAppProductController>&);

private:
    class Controller;

    Ref<Controller> freeController();

    std::vector<Ref<Controller>> controllers_; // each is busy until its goods are saved
};

}
