// The show at the end of a won level: the bonuses on the board go off one after another, the moves that are left become
// new ones, and each pays coins. The reward is known when the show begins, so skipping it pays the same.
#pragma once

#include "level/session/AbstractInGameCycleController.h"
#include "level/session/grid/CellPositions.h"

namespace game {

class RuxaPreWinExploder : public Scriptlet {
public:
    static constexpr int BaseLevelReward = 55, ChestSeason = 35; // that season pays double

    double delta = 0.25, generateDelta = 0.1; // seconds from one blast, or placing, to the next

    void Init(Ref<AbstractInGameCycleController> session) { session_ = std::move(session); }
    // Main season's levels from the fourth on, and those of the chest season.
    static bool IsPreWinEnabled(const LvlModel& lvl);

    // To be called whenever the board is at rest. False when the show is over.
    bool StartPreWinStep();
    int TotalReward(); // coins

    Event<> Started;
    Event<Vec3, int> CoinsEarned; // from there, so many

    static int BombsFor(int moves); // the other moves become fireworks
    static void describe(Describe<RuxaPreWinExploder>&);

private:
    CellPositions bonusPositions() const;
    Steplet explode(CellPositions positions);
    Steplet place(int bombs, int fireworks);
    int multiplier() const;

    Ref<AbstractInGameCycleController> session_;
    int reward_ = 0, passes_ = 0;
    bool isStarted_ = false, isPlaced_ = false;
};

}
