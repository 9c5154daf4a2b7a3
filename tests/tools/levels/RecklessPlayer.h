// Disturbs the first moves of a game that the bot plays, as somebody does who can't wait: joins bonuses of all kinds,
// takes tools, and swaps on while the last move is still at work.
#pragma once

#include "engine/base/Random.h"
#include "level/boosts/BoostSwitcher.h"
#include "level/session/FMInGameCycleController.h"

namespace game {

class RecklessPlayer : public Scriptlet {
public:
    void init(Ref<FMInGameCycleController> session, uint64_t seed, int moves); // so many are disturbed

    void onFrame() override;
    static void describe(Describe<RecklessPlayer>&);

private:
    void joinBonuses();
    void takeTool();
    void swapAnything();
    CellPositions places(const std::function<bool(CellPosition&)>& isFit) const;
    Ref<CellPosition> oneOf(const CellPositions& places); // null: there is none

    Ref<FMInGameCycleController> session_;
    Ref<BoostSwitcher> boosts_;
    Random random_;
    int moves_ = 0;
};

}
