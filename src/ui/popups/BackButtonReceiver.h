#pragma once

#include "core/registry/Service.h"
#include "engine/base/Action.h"
#include "ui/popups/BackButtonController.h"

namespace game {

// Runs an action at a press of the back button.
class BackButtonReceiver : public Scriptlet, public virtual IBackButtonReceiver {
public:
    void Setup(Action<> backButtonReceive);
    void Register();
    void Unregister();
    bool BackButtonReceive() override;

    void onDestroy() override { Unregister(); }
    static void describe(Describe<BackButtonReceiver>&);

private:
    Action<> callback_;
    bool isRegistered_ = false;
};

}
