// The way to the page around a game that runs in a browser: there the player pays. Everywhere else there is no such page, and
// a payment ends at once without a session.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class StripeWebGLBridge : public Scriptlet {
public:
    static Ref<StripeWebGLBridge> instance(); // made at the first call, and kept across scenes

    void startPayment(const std::string& priceId, Action<std::string> callback);
    void onPaymentComplete(const std::string& checkoutSessionId); // called by the page

    static void describe(Describe<StripeWebGLBridge>&);

private:
    Action<std::string> paymentCallback_;
};

}
