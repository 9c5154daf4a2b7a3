// Lets one resource grow back with time, also for the time in which the game didn't run.
#pragma once

#include "core/steplets/ITimer.h"
#include "data/resources/ResourceUserData.h"
#include "data/userdata/AbstractGEUserDataManager.h"

namespace game {

class ResourceTimer : public std::enable_shared_from_this<ResourceTimer> {
public:
    ResourceTimer(std::shared_ptr<AbstractGEUserDataManager> udManager,
                  std::shared_ptr<ResourceUserData> resourceUd);
    void BeginCount();
    void EndCount();

    const std::shared_ptr<game::ResourceUserData>& ResourceUserData() const { return resourceUd_; }
    bool IsActive() const { return timer_->IsActive(); }            // it will grow
    int TimeToRestore() const { return int(timer_->TimeToStop()); } // seconds
    Event<> OnTimerStateChanged;

private:
    void TryApplyRegeneration();
    void AddAccumulatedResource();

    const std::shared_ptr<AbstractGEUserDataManager> udManager_;
    const std::shared_ptr<game::ResourceUserData> resourceUd_;
    const std::shared_ptr<ITimer> timer_;
};

}
