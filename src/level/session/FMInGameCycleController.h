// The swap game: a swap that matches counts as a move, any other goes back. What forms by itself when blocks have landed
// matches, too. A board where the player can do nothing is mixed, and so is a part of it on which the level depends.
#pragma once

#include "level/matching/MatchesProcessor.h"
#include "level/matching/SwapSearch.h"
#include "level/session/BaseInGameCycleController.h"
#include "level/session/GridInputController.h"
#include "level/session/SectorProgressGridStrategy.h"
#include "level/session/scenarios/RuxaPreWinExploder.h"

namespace game {

class FMInGameCycleController : public BaseInGameCycleController {
public:
    double autoMatchingDelay = 0.1, delayAutoMatchOnShuffle = 0.1; // seconds
    std::vector<std::string> producableTargets;                    // see SectorProgressGridStrategy

    void loadBoard(std::shared_ptr<LvlModel> lvl); // loadLvl, and the player's hand on it
    bool canSomethingHappen() const override;

    // As the player would; false when the two can't change places. The second one may be free: a block that finds no match
    // there goes back, too.
    bool swap(Ref<CellPosition> first, Ref<CellPosition> second);
    void fire(Ref<CellPosition> bonus); // the double tap
    void delayAutoMatchesFrames(int frames) { matchesProcessor_->delayAutoMatchesFrames(frames); }
    bool canMix() const; // some blocks can change places
    Steplet mix() { return mix(grid()->currentSector().allCellPositionList()); } // all of them do

    // Which figures match, and which bonuses they make.
    static std::vector<ShuffleFigureModel> figureModels();

    const Ref<RuxaPreWinExploder>& preWin() const { return preWin_; }
    void disablePreWin() override { preWin_->disable(); }
    const Ref<GridInputController>& gridInputController() const override { return input_; }

    // Of the board at rest.
    const std::vector<ShuffleDescription>& availableShuffles() const { return swaps_; }
    // What an idle player is shown: the largest match that may help; or null.
    const ShuffleDescription* hintedShuffle() const;
    Event<> availableShufflesChanged;
    Event<CellPositions> hintShown; // where the match would be; the blocks nod
    Event<> hintHidden;
    CellPositions fireableBonuses() const; // what a double tap would fire

    // For lessons: that swap instead of the best one. Nothing when it isn't available.
    void showConcreteHint(const CellPosition& first, const CellPosition& second);

    Event<Ref<CellPosition>, Ref<CellPosition>, bool> shuffleStarted; // whether it goes back
    Event<CellPositions> onBeforeDestroyBlockChains;
    Event<CellPositions> matchCovered;                // a swap goes back only because of what covers these
    Event<> gridShuffled;                             // the whole board was mixed
    Event<Ref<CellPosition>, IntVector2> pullRefused; // the player pulls at what can't be moved

    void onFrame() override;
    static void describe(Describe<FMInGameCycleController>&);

protected:
    void showHint() override;
    void hideHint() override;
    void onBoardAtRest() override;
    bool startPreWin() override { return preWin_->startPreWinStep(); }

private:
    Steplet mix(CellPositions part);
    bool isPlayable(const CellPositions& part) const; // there is a swap, or a bonus
    CellPositions placesForBonus(const CellPositions& part) const;
    bool isNeeded(const Ref<CellPosition>& position) const {
        return partInNeed_.empty() || std::ranges::count(partInNeed_, position);
    }
    Steplet processShuffle(Ref<CellPosition> first, Ref<CellPosition> second);
    Steplet shuffle(Ref<CellPosition> first, Ref<CellPosition> second, bool goesBack);
    void showSwapHint(const ShuffleDescription& swap);

    std::unique_ptr<BlockChainDamager> blockChainDamager_;
    std::unique_ptr<MatchesProcessor> matchesProcessor_;
    std::unique_ptr<SectorProgressGridStrategy> sectorProgress_;
    Ref<GridInputController> input_;
    std::vector<ShuffleDescription> swaps_;
    CellPositions partInNeed_; // where the goals need matches; empty: anywhere
    CellPositions hinted_;
    Ref<RuxaPreWinExploder> preWin_;
};

}
