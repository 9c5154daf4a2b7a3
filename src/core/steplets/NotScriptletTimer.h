// Counts whole seconds of the game's clock, also while the program is away: the time-out then comes at the first tick
// after its return. It comes up to a second after the exact end.
#pragma once

#include "core/steplets/ITimer.h"
#include "engine/base/Steplet.h"

namespace game {

class NotScriptletTimer : public virtual ITimer, public std::enable_shared_from_this<NotScriptletTimer> {
public:
    static std::shared_ptr<NotScriptletTimer> create(); // it counts as long as somebody holds it
    ~NotScriptletTimer() override;

    Event<ITimer*>& timeOutEvent() override { return timeOut_; }
    double startTime() const override { return startTime_; }
    double timeToStop() const override;
    bool isActive() const override { return isActive_; }
    double duration() const override { return duration_; }
    void beginCount(double duration) override; // at least 1, rounded
    void endCount() override;
    void endCountWithTimeout() override;

protected:
    NotScriptletTimer() = default;
    // Goes on with a count that began at another time.
    void resumeCount(int64_t startTime, int duration);

private:
    static Steplet tick(std::weak_ptr<NotScriptletTimer> timer);

    Event<ITimer*> timeOut_;
    int64_t startTime_ = 0; // Unix time
    int duration_ = 0;
    bool isActive_ = false;
    Steplet ticks_;
};

}
