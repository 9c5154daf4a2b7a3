// The show at the end of a won level: each move or five seconds that are left throw a bonus, then all that are on the
// board go off, ever faster and the largest last. Each pays coins, and so do moves that find no room. What they pay is
// promised when the show begins, so skipping it pays that, too; bonuses that come by themselves add to it. The game
// parameter "wonLevelReward" tunes it.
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

    // Seconds: from one blast to the next, at first and at the end; until a bonus is where it was sent, and from one to
    // the next; of the whole show, which keeps to them by going faster.
    double delta = 0.25, lastDelta = 0.12, flight = 0.35, generateDelta = 0.1, longest = 5;

    int prewinEnabledFrom = 1; // the first level of the main season that ends with the show
    bool movesBecomeBonuses = true;

    void init(Ref<AbstractInGameCycleController> session);
    bool isPreWinEnabled(const LvlModel& lvl) const; // also in the chest season

    // To be called whenever the board is at rest. False when the show is over.
    bool startPreWinStep();
    void disable() { isEnabled_ = false; } // the level ends without it
    int baseReward() const;                // coins of the level without the show
    int totalReward();                     // and with it, up to now

    // Whatever multiplies the coins, by its name: the level, an event. The largest one counts.
    void addMultiplier(const std::string& name, int value) { multipliers_[name] = value; }
    void removeMultiplier(const std::string& name) { multipliers_.erase(name); }
    int totalMultiplier() const;

    Event<> started;
    Event<Ref<CellPosition>> bonusSent; // it will be there after its flight
    Event<Vec3, int> coinsEarned;       // from there, so many
    Event<int> moveCashed;              // it found no room: so many coins
    Event<> lastBlast;                  // the greatest

    static void describe(Describe<RuxaPreWinExploder>&);

private:
    using Bonuses = RuxaPreWinGenerator::Bonuses;
    bool isEnabled() const;
    Bonuses bonusesFor(int moves) const;
    Bonuses bonusesForRest() const; // of the moves, or of the time
    int rest() const;               // in moves; five seconds are one
    int coins(const BlockModel& model) const;
    int coins(const CellPosition& position) const; // of the block there
    std::shared_ptr<BlockModel> bonusOfRank(int rank) const;
    void start();
    bool explodeJelly();
    CellPositions bonusPositions() const;
    Steplet explode(CellPositions positions);
    void watch(const Ref<Block>& block); // until it pays
    void pay(const Ref<Block>& block, bool isSilent);
    Steplet send();
    void showRest(int moves);
    Steplet land(Ref<CellPosition> position, std::string bonus);

    Ref<AbstractInGameCycleController> session_;
    std::optional<std::map<std::string, int>> coins_; // by view, if the game parameter names them
    std::vector<int> bombsForMoves_{0, 0, 0, 0, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 4,  4,  4,  4,  5,  5, 5,
                                    6, 6, 6, 6, 7, 7, 7, 8, 8, 8, 8, 9, 9, 9, 10, 10, 10, 10, 11, 11};
    float bombsMultiplier_ = 1; // moves that make one bomb
    int moveCoins_ = 3, mostBonuses_ = 15;
    std::vector<LifeRef<Block>> thrown_; // by the moves; they pay for these
    std::map<std::string, int> multipliers_;
    int promised_ = 0, earned_ = 0, passes_ = 0;
    double end_ = 0; // of the show, in game time
    bool isEnabled_ = true, isStarted_ = false, isPlaced_ = false;
};

}
