#include "goods/products/TimeoutProductControllerComponent.h"

#include "engine/device/sdk/Sdk.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(TimeoutProductControllerComponent) {
    d.base<ProductControllerComponent>();
    d.field("times", &TimeoutProductControllerComponent::times);
}

void TimeoutProductControllerComponent::onFrame() {
    if (!toTimeout_ || Sdk::store().isWindowOpen()) return;
    *toTimeout_ -= Time::unscaledDelta();
    if (*toTimeout_ > 0) return;
    toTimeout_.reset();
    productController->abortPurchase();
}

}
