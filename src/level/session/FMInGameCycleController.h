// The swap game: a swap that matches counts as a move, any other goes back. What forms by itself when blocks have landed
// matches, too. A board where the player can do nothing is mixed.
#pragma once

#include "level/matching/MatchesProcessor.h"
#include "level/matching/SwapSearch.h"
#include "level/session/BaseInGameCycleController.h"
#include "level/session/GridInputController.h"
#include "level/session/scenarios/RuxaPreWinExploder.h"

namespace game {

class FMInGameCycleController : public BaseInGameCycleController {
public:
    double autoMatchingDelay = 0.1, delayAutoMatchOnShuffle = 0.1; // seconds

    void loadBoard(std::shared_ptr<LvlModel> lvl); // loadLvl, and the player's hand on it
    bool CanSomethingHappen() const override;

    // As the player would; false when the two can't change places. The second one may be free: a block that finds no match
    // there goes back, too.
    bool Swap(Ref<CellPosition> first, Ref<CellPosition> second);
    void Fire(Ref<CellPosition> bonus); // the double tap

    // Which figures match, and which bonuses they make.
    static std::vector<ShuffleFigureModel> FigureModels();

    const Ref<RuxaPreWinExploder>& PreWin() const { return preWin_; }

    const std::vector<ShuffleDescription>& AvailableShuffles() const {
        return swaps_;
    } // of the board at rest
    Event<> AvailableShufflesChanged;
    CellPositions FireableBonuses() const; // what a double tap would fire

    // For lessons: that swap instead of the best one. Nothing when it isn't available.
    void ShowConcreteHint(const CellPosition& first, const CellPosition& second);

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
    Steplet shuffle(Ref<CellPosition> first, Ref<CellPosition> second, bool goesBack);
    Steplet mix();
    int targetsLeftInSector() const;
    void showHint(const ShuffleDescription& swap);

    std::unique_ptr<BlockChainDamager> blockChainDamager_;
    std::unique_ptr<MatchesProcessor> matchesProcessor_;
    Ref<GridInputController> input_;
    std::vector<ShuffleDescription> swaps_;
    CellPositions hinted_;
    Ref<RuxaPreWinExploder> preWin_;
};

}
