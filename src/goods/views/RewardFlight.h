// Lets what the player gets fly to where it is kept, above all popups. The counters show what was there before until it
// lands: whoever pays the reward freezes them first.
#pragma once

#include "ui/widgets/TrackingResourceView.h"

namespace game {

class RewardFlight : public Scriptlet {
public:
    static constexpr int mostCoins = 6;
    static constexpr double duration = 0.8, interval = 0.07; // seconds: of a flight, from thing to thing

    std::vector<Ref<TrackingResourceView>> counters;
    Ref<SceneNode> bag; // for all that has no counter; without one it vanishes on the spot

    // Copies of the picture, as many as there is gold, one of all else. They follow those that were sent before.
    void send(const Ref<SceneNode>& picture, const std::string& resource, int amount = 1);

    void onFrame() override;
    static void describe(Describe<RewardFlight>&);

private:
    void fly(const Ref<SceneNode>& thing, const std::string& resource);
    void onLanded(const Ref<SceneNode>& thing, const std::string& resource);
    Ref<TrackingResourceView> counterOf(const std::string& resource) const;

    int sent_ = 0, landed_ = 0;
};

}
