// Lets one resource grow back with time, also for the time in which the game didn't run.
#pragma once

#include "core/steplets/ITimer.h"
#include "data/entities/AbstractGEUserDataManager.h"
#include "data/resources/ResourceUserData.h"

namespace game {

class ResourceTimer : public std::enable_shared_from_this<ResourceTimer> {
public:
    ResourceTimer(std::shared_ptr<AbstractGEUserDataManager> udManager,
                  std::shared_ptr<ResourceUserData> resourceUd);
    void beginCount();
    void endCount();

    const std::shared_ptr<ResourceUserData>& resourceUserData() const { return resourceUd_; }
    bool isActive() const { return timer_->isActive(); }            // it will grow
    int timeToRestore() const { return int(timer_->timeToStop()); } // seconds
    Event<> onTimerStateChanged;

private:
    static constexpr double pause = 0.25; // seconds, while the game server may answer any moment

    void tryApplyRegeneration();
    void tryAgain();
    void keepProgress();
    void addAccumulatedResource();

    const std::shared_ptr<AbstractGEUserDataManager> udManager_;
    const std::shared_ptr<ResourceUserData> resourceUd_;
    const std::shared_ptr<ITimer> timer_;
    // When the running period began: by the date, and by the device's uptime, which nobody can set.
    int64_t periodStart_ = 0, periodUptime_ = 0;
    bool isWaiting_ = false; // for the game server
};

}
