// The swap game: a swap that matches counts as a move, any other goes back. What forms by itself when blocks have landed
// matches, too. A board without a swap is mixed.
#pragma once

#include "level/blocks/base/BlockChainDamager.h"
#include "level/matching/SwapSearch.h"
#include "level/session/BaseInGameCycleController.h"
#include "level/session/GridInputController.h"
#include "level/session/scenarios/RuxaPreWinExploder.h"

namespace game {

class FMInGameCycleController : public BaseInGameCycleController {
public:
    double shuffleDuration = 0.2, autoMatchingDelay = 0.1; // seconds

    void loadBoard(std::shared_ptr<LvlModel> lvl); // loadLvl, and the player's hand on it
    bool CanSomethingHappen() const override;

    // As the player would; false when the two can't change places.
    bool Swap(Ref<CellPosition> first, Ref<CellPosition> second);
    void Fire(Ref<CellPosition> bonus); // the double tap

    // Which figures match, and which bonuses they make.
    static std::vector<ShuffleFigureModel> FigureModels();

    const Ref<RuxaPreWinExploder>& PreWin() const { return preWin_; }

    const std::vector<ShuffleDescription>& AvailableShuffles() const {
        return swaps_;
    } // of the board at rest

    Event<Ref<CellPosition>, Ref<CellPosition>, bool> ShuffleStarted; // whether it goes back
    Event<CellPositions> OnBeforeDestroyBlockChains;
    Event<> GridShuffled; // the whole board was mixed

    void onFrame() override;
    static void describe(Describe<FMInGameCycleController>&);

protected:
    void ShowHint() override;
    void HideHint() override;
    void onBoardAtRest() override;
    bool StartPreWin() override { return preWin_->StartPreWinStep(); }

private:
    Steplet processShuffle(Ref<CellPosition> first, Ref<CellPosition> second);
    Steplet shuffle(Ref<CellPosition> first, Ref<CellPosition> second);
    Steplet mix();
    int targetsLeftInSector() const;
    void matchByItself();
    bool isFedByItsColour(const ShuffleFigure& figure) const;

    std::unique_ptr<BlockChainDamager> blockChainDamager_;
    std::vector<ShuffleDescription> swaps_;
    ShuffleDescription hinted_;
    long matchedChange_ = -1; // the grid's count of changes at the last look for matches
    double nextAutoMatchTime_ = 0;
    Ref<RuxaPreWinExploder> preWin_;
};

}
