// Runs an action at a press of the back button.
#pragma once

#include "core/registry/Service.h"
#include "engine/base/Action.h"
#include "ui/popups/BackButtonController.h"

namespace game {

class BackButtonReceiver : public Scriptlet, public virtual IBackButtonReceiver {
public:
    // Registers at once, for one press. Each further call adds another entry to the controller's
    // stack.
    void setup(Action<> backButtonReceive);
    void registerReceiver();
    void unregisterReceiver();
    bool backButtonReceive() override;

    void onDestroy() override { unregisterReceiver(); }
    static void describe(Describe<BackButtonReceiver>&);

private:
    Action<> callback_;
    // Set by registering, cleared by unregistering and by the press itself; while it is false,
    // presses are refused.
    bool isRegistered_ = false;
};

}
