// A button that changes the speed of the game.
#pragma once

#include "core/spare/TimeScaleManagerMB.h"

namespace game {

class SimpleTimeScaleController : public Scriptlet {
public:
    void onBtn() { setTimeScale(); }
    void setTimeScale() { timeScaleManager_->setTargetTimeScale(timeScale_); }

    static void describe(Describe<SimpleTimeScaleController>& d);

private:
    Ref<TimeScaleManagerMB> timeScaleManager_;
    float timeScale_ = 1;
};

}
