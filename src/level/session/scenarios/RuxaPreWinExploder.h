// The show at the end of a won level: the bonuses on the board go off one after another, the moves or seconds that are
// left become new ones, and each pays coins. The reward is known when the show begins, so skipping it pays the same. The
// game parameter "wonLevelReward" tunes it.
#pragma once

#include "level/board/AbstractInGameCycleController.h"
#include "level/board/CellPositions.h"
#include "level/session/scenarios/RuxaPreWinGenerator.h"

namespace game {

class Block;
class BlockModel;

class RuxaPreWinExploder : public Scriptlet {
public:
    static constexpr int baseLevelReward = 55, chestSeason = 35; // that season pays double

    double delta = 0.25, generateDelta = 0.1; // seconds from one blast, or placing, to the next

    bool movesBecomeBonuses = true;

    void init(Ref<AbstractInGameCycleController> session);
    // Main season's levels from the fourth on, and those of the chest season.
    static bool isPreWinEnabled(const LvlModel& lvl);

    // To be called whenever the board is at rest. False when the show is over.
    bool startPreWinStep();
    int movesLeft() const;
    int baseReward() const; // coins of the level without the show
    int totalReward();      // and with it

    // Whatever multiplies the coins, by its name: the level, an event. The largest one counts.
    void addMultiplier(const std::string& name, int value) { multipliers_[name] = value; }
    void removeMultiplier(const std::string& name) { multipliers_.erase(name); }
    int totalMultiplier() const;

    Event<> started;
    Event<Vec3, int> coinsEarned; // from there, so many

    static void describe(Describe<RuxaPreWinExploder>&);

private:
    using Bonuses = RuxaPreWinGenerator::Bonuses;
    Bonuses bonusesFor(int moves) const;
    Bonuses bonusesForRest() const; // of the moves, or of the time
    int coins(const BlockModel& model) const;
    int coins(const CellPosition& position) const; // of the block there
    bool explodeJelly();
    CellPositions bonusPositions() const;
    Steplet explode(CellPositions positions);
    void pay(const Ref<Block>& block, bool isSilent);
    Steplet place(int bombs, int fireworks);

    Ref<AbstractInGameCycleController> session_;
    std::map<std::string, int> coins_; // by view, if the game parameter names them
    std::vector<int> bombsForMoves_{0, 0, 0, 0, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 4,  4,  4,  4,  5,  5, 5,
                                    6, 6, 6, 6, 7, 7, 7, 8, 8, 8, 8, 9, 9, 9, 10, 10, 10, 10, 11, 11};
    int movesPerBomb_ = 3;
    std::map<std::string, int> multipliers_;
    int reward_ = 0, passes_ = 0;
    bool isStarted_ = false, isPlaced_ = false;
};

}
