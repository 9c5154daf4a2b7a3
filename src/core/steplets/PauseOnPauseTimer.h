// Counts real seconds without those that the program spent in the background. It ends with its scene.
#pragma once

#include "core/steplets/NotScriptletTimer.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class PauseOnPauseTimer : public Scriptlet, public virtual ITimer {
public:
    static Ref<PauseOnPauseTimer> createTimer();

    Event<ITimer*>& timeOutEvent() override { return timeOut_; }
    double startTime() const override { return startTime_; }
    double timeToStop() const override;
    bool isActive() const override { return isActive_; }
    double duration() const override { return duration_; }
    void beginCount(double duration) override;
    void endCount() override;
    void endCountWithTimeout() override;

    void onCreate() override;
    // Pause and loss of focus share one state: a second signal of the same kind changes nothing,
    // and the first one back resumes the count.
    void onPause(bool paused) override { setPaused(paused); }
    void onFocus(bool hasFocus) override { setPaused(!hasFocus); }
    // The inner timer ticks on the immortal runner, so the end of the scene alone wouldn't stop
    // it.
    void onDestroy() override { endCount(); }
    static void describe(Describe<PauseOnPauseTimer>&);

private:
    void setPaused(bool paused);
    void onTimeOut();

    Event<ITimer*> timeOut_;
    // One inner timer serves all counts. onCreate has to subscribe to it before a time-out can get
    // through.
    std::shared_ptr<NotScriptletTimer> timer_ = NotScriptletTimer::create();
    // pausedTime_ holds finished pauses only; one that still lasts is added on return.
    double startTime_ = 0, duration_ = 0, pausedTime_ = 0;
    // The real time at which the current pause began. While it is set, a further pause signal is
    // ignored.
    std::optional<double> pausedSince_;
    bool isActive_ = false;
};

}
