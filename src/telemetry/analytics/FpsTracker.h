// Counts pictures a second, and tells with each change of scene how many the last scene had and how long the next one took.
#pragma once

#include "core/eventbus/IGameEventProcessor.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class FpsTracker : public Scriptlet, public IGameEventProcessor {
public:
    static constexpr double recountInterval = 30; // seconds

    int averageFps() const { return currentAvgFps_; } // of the last half minute; 0 before

    void onCreate() override;
    void onFrame() override;
    Steplet processEvent(const std::string& eventId, std::shared_ptr<GameEventsArgs> eventArgs) override;
    static void describe(Describe<FpsTracker>&);

private:
    Steplet recount();

    int frameCountAvg_ = 0, currentAvgFps_ = 0;
    double lastUpdateAvg_ = 0;
    std::optional<double> lastSceneLoadingStart_;
    bool wasSceneLoadingFinish_ = false;
    int framesSinceSceneStart_ = 0;
    double timeSinceSceneStart_ = 0;
};

}
