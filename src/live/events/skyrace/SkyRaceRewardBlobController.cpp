/*
 * Shows a bubble with a chest's product and hides it again after three seconds of real time, or at
 * once when show is called while it is still up.
 */
#include "live/events/skyrace/SkyRaceRewardBlobController.h"

namespace game {

DESCRIBE(SkyRaceRewardBlobController) {
    d.base<Scriptlet>();
    d.field("productController", &SkyRaceRewardBlobController::productController);
    d.field("productViewRoot", &SkyRaceRewardBlobController::productViewRoot);
    d.call("Show", &SkyRaceRewardBlobController::show);
}

void SkyRaceRewardBlobController::initProductModel(std::shared_ptr<ProductModel> product) {
    product_ = std::move(product);
    if (productController) productController->updateProduct(product_);
}

void SkyRaceRewardBlobController::show() {
    // A countdown left from an earlier bubble would otherwise hide the new one too soon.
    end_.cancel();
    // Without a product there is nothing to tell, so the bubble stays hidden.
    if (!product_ || productViewRoot->isActive()) return hide();
    productViewRoot->setActive(true);
    Tween::scale(productViewRoot, 1, 0.25).from(0.5f).ease(Ease::OutBack).realTime();
    constexpr double readable = 3;
    end_ = Tween::call(node(), readable, {this, &SkyRaceRewardBlobController::hide});
    end_.realTime();
}

}
