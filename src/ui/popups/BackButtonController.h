// Gives a press of the back button (Escape) to the latest receiver that is still there and active; one that refuses it
// passes it on. A receiver gets one press for each registration: who wants more registers again.
#pragma once

#include "core/game.h"
#include "engine/base/Ref.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class IBackButtonReceiver {
public:
    virtual ~IBackButtonReceiver() = default;
    virtual bool backButtonReceive() = 0; // whether the press is used up
};

class IBackButtonReceiversRegistrator {
public:
    virtual ~IBackButtonReceiversRegistrator() = default;
    virtual void registerReceiver(Ref<IBackButtonReceiver> receiver) = 0;
    virtual void unregisterReceiver(const Ref<IBackButtonReceiver>& receiver) = 0; // only if it is the latest
};

class BackButtonController : public Scriptlet, public virtual IBackButtonReceiversRegistrator {
public:
    static constexpr double pressDelay = 1; // seconds from one press to the next

    void registerReceiver(Ref<IBackButtonReceiver> receiver) override;
    void unregisterReceiver(const Ref<IBackButtonReceiver>& receiver) override;

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<BackButtonController>&);

private:
    void press();

    std::vector<Ref<IBackButtonReceiver>> receivers_;
    double lastPressed_ = 0;
};

}
