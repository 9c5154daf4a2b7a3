// Counts real seconds without those that the program spent in the background. It ends with its scene.
#pragma once

#include "core/steplets/NotScriptletTimer.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class PauseOnPauseTimer : public Scriptlet, public virtual ITimer {
public:
    static Ref<PauseOnPauseTimer> CreateTimer();

    Event<ITimer*>& TimeOutEvent() override { return timeOut_; }
    double StartTime() const override { return startTime_; }
    double TimeToStop() const override;
    bool IsActive() const override { return isActive_; }
    double Duration() const override { return duration_; }
    void BeginCount(double duration) override;
    void EndCount() override;
    void EndCountWithTimeout() override;

    void onCreate() override;
    void onPause(bool paused) override { setPaused(paused); }
    void onFocus(bool hasFocus) override { setPaused(!hasFocus); }
    void onDestroy() override { EndCount(); }
    static void describe(Describe<PauseOnPauseTimer>&);

private:
    void setPaused(bool paused);
    void onTimeOut();

    Event<ITimer*> timeOut_;
    std::shared_ptr<NotScriptletTimer> timer_ = std::make_shared<NotScriptletTimer>();
    double startTime_ = 0, duration_ = 0, pausedTime_ = 0;
    std::optional<double> pausedSince_;
    bool isActive_ = false;
};

}
