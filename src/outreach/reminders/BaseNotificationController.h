// Keeps certain reminders in step with the game, once reminders are ready.
#pragma once

#include "outreach/reminders/SimpleNotificationManager.h"

namespace game {

class BaseNotificationController : public Scriptlet {
public:
    virtual void initialize() {}

    void onStart() override { startSteplet(work()); }
    static void describe(Describe<BaseNotificationController>&);

private:
    Steplet work();
};

}
