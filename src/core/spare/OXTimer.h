// Counts real seconds, but its time-out comes by game time: not while the game stands still. It ends with its scene.
#pragma once

#include "core/steplets/ITimer.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class OXTimer : public Scriptlet, public virtual ITimer {
public:
    static Ref<OXTimer> createTimer();

    Event<ITimer*>& timeOutEvent() override { return timeOut_; }
    double startTime() const override { return startTime_; }
    double timeToStop() const override;
    bool isActive() const override { return isActive_; }
    double duration() const override { return duration_; }
    void beginCount(double duration) override;
    void endCount() override;
    void endCountWithTimeout() override;

    void onPause(bool paused) override;
    static void describe(Describe<OXTimer>&);

private:
    void schedule();

    Event<ITimer*> timeOut_;
    double startTime_ = 0, duration_ = 0;
    bool isActive_ = false;
};

}
