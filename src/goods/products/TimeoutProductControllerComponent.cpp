/*
 * Counts down from the beginning of a purchase and aborts it when the time is up; any outcome
 * before that stops the countdown.
 */
#include "goods/products/TimeoutProductControllerComponent.h"

#include "core/steplets/StepletRunner.h"
#include "engine/device/sdk/Sdk.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(TimeoutProductControllerComponent) {
    d.base<ProductControllerComponent>();
    d.field("times", &TimeoutProductControllerComponent::times);
}

void TimeoutProductControllerComponent::purchasingBegan(Sender) {
    // The immortal runner carries it on while this node is inactive; the LifeRef binds it to this
    // component's life.
    waiting_ = StepletRunner::immortalInstance()->startSteplet(wait(), LifeRef<Object>(this));
}

Steplet TimeoutProductControllerComponent::wait() {
    for (double left = times; left > 0;) {
        co_yield nullptr;
        // With 10 seconds allowed and the store's window open for 30, the abort comes after about
        // 40.
        if (!Sdk::store().isWindowOpen()) left -= Time::unscaledDelta();
    }
    productController->abortPurchase();
}

}
