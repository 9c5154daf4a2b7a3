// Lets a progress bar follow a count-down.
#pragma once

#include "core/steplets/ITimer.h"
#include "ui/widgets/ProgressBarController.h"

namespace game {

class ProgressBarTimerView : public Scriptlet, public virtual IProgressBarObservable {
public:
    void init(Service<ITimer> timer);
    // The fraction is cut off: 2.9 left reads as 2.
    int value() const override { return timer_ ? int(timer_->timeToStop()) : 0; }
    int maxValue() const override { return timer_ ? int(timer_->duration()) : 0; }
    Event<int>& onValueChanged() override { return onValueChanged_; }

    void onFixedStep() override;
    // Also takes the handler off the timer, which may outlive this component.
    void onDestroy() override { init(nullptr); }
    static void describe(Describe<ProgressBarTimerView>&);

private:
    // Once the timer is let go, value and maxValue are both 0.
    void onTimeOut(ITimer*) { init(nullptr); }

    Service<ITimer> timer_;
    // What the last fixed step saw, to compare the next one with.
    int lastValue_ = 0;
    Event<int> onValueChanged_;
};

}
