// Counts real seconds, but its time-out comes by game time: not while the game stands still. It ends with its scene.
#pragma once

#include "core/steplets/ITimer.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class OXTimer : public Scriptlet, public virtual ITimer {
public:
    static Ref<OXTimer> createTimer();

    Event<ITimer*>& TimeOutEvent() override { return timeOut_; }
    double StartTime() const override { return startTime_; }
    double TimeToStop() const override;
    bool IsActive() const override { return isActive_; }
    double Duration() const override { return duration_; }
    void BeginCount(double duration) override;
    void EndCount() override;
    void EndCountWithTimeout() override;

    void onPause(bool paused) override;
    static void describe(Describe<OXTimer>&);

private:
    void schedule();

    Event<ITimer*> timeOut_;
    double startTime_ = 0, duration_ = 0;
    bool isActive_ = false;
};

}
