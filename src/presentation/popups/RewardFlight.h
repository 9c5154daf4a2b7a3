// What a level has earned flies to the player's counters. It leaves its popup for that and lies above the others, so that
// the next one may open meanwhile.
#pragma once

#include "ui/widgets/TrackingResourceView.h"

namespace game {

class RewardFlight : public Scriptlet {
public:
    static constexpr int mostCoins = 6;
    static constexpr double duration = 0.7, interval = 0.07; // seconds: of a flight, from coin to coin

    Ref<TrackingResourceView> gold, stars; // the player's, frozen without what is to come

    // Copies of the coin, as many as were earned, and the star if there is one.
    void start(const Ref<SceneNode>& coin, int coins, const Ref<SceneNode>& star);

    void onFrame() override;
    static void describe(Describe<RewardFlight>&);

private:
    void fly(const Ref<SceneNode>& thing, const Ref<TrackingResourceView>& to, double delay,
             std::string sound);

    bool isFlying_ = false;
};

}
