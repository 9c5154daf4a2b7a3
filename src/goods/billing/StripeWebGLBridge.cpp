/*
 * Keeps the callback of one payment at a time and hands it the session in onPaymentComplete().
 * Here startPayment() calls that itself with an empty session, so the callback runs before
 * startPayment() returns.
 */
#include "goods/billing/StripeWebGLBridge.h"

#include "core/log/DebugConsole.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Scenes.h"

namespace game {

DESCRIBE(StripeWebGLBridge) {
    d.base<Scriptlet>();
    d.call("OnPaymentComplete", &StripeWebGLBridge::onPaymentComplete);
}

Ref<StripeWebGLBridge> StripeWebGLBridge::instance() {
    if (auto known = Scenes::find<StripeWebGLBridge>()) return known;
    auto node = SceneNode::create("StripeWebGLBridge");
    node->keepAcrossScenes();
    return node->add<StripeWebGLBridge>();
}

void StripeWebGLBridge::startPayment(const std::string&, Action<std::string> callback) {
    paymentCallback_ = std::move(callback);
    DebugConsole::log("Stripe is now supported on WebGL only");
    onPaymentComplete("");
}

void StripeWebGLBridge::onPaymentComplete(const std::string& checkoutSessionId) {
    DebugConsole::log("StripeWebGLBridge::OnPaymentComplete " + checkoutSessionId);
    // The member is emptied before the call, so a callback that starts another payment doesn't
    // have its new callback wiped afterwards.
    std::exchange(paymentCallback_, {})(checkoutSessionId);
}

}
