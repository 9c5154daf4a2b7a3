// More moves, or seconds, fly to their counter as arrows; it counts up as each arrives.
#pragma once

#include "level/boosts/BoostSwitcher.h"
#include "presentation/hud/LevelHud.h"

namespace game {

class StartMovesBoostFx : public Scriptlet {
public:
    static constexpr int arrows = 3;
    double arrowDelay = 0.15, arrowFlyDuration = 0.5; // seconds

    void init(const BoostSwitcher& boosts, Ref<LevelHud> hud);

    static void describe(Describe<StartMovesBoostFx>&);

private:
    void play(int amount);
    void sendArrow(int index, int amount);

    Ref<LevelHud> hud_;
};

}
