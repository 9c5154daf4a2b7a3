// A running board from a text picture (see LevelText.h), without a session's rules: a fake one only counts what it is told.
// Nothing falls but in settle().
//
//   TestBoard board("  R R G\n  G B R\n");
//   board.damage({{0, 1}});                          column and row count from 0 at the lower left
//   EXPECT_EQ(board.rows(), ".RG\nGBR\n");
//   board.settle();
#pragma once

#include "level/board/AbstractInGameCycleController.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/DamagingManager.h"
#include "level/board/InGameGrid.h"
#include "level/collapse/CollapseSolver.h"
#include "tests/support/TestEngine.h"

namespace game {

class TestSession;

class TestBoard {
public:
    // `more` are further lines of the level: legend, gravity, sectors…
    explicit TestBoard(const std::string& picture, const std::string& more = "");
    explicit TestBoard(std::shared_ptr<InGameModel> level);
    static std::shared_ptr<InGameModel> readPicture(const std::string& picture, const std::string& more = "");
    static std::shared_ptr<InGameModel> shippedLevel(int number);           // null after the last
    static std::shared_ptr<InGameModel> testLevel(const std::string& name); // of tests/support/levels

    CellPosition& at(int column, int row) { return *grid->globalGetCellPositionForced(column, row); }
    CellPositions positions(std::vector<IntVector2> places);
    LifeRef<Block> block(int column, int row) { return at(column, row).block(); }
    LifeRef<Block> createBlock(const std::string& view); // stands nowhere yet

    // The first letters of the outermost blocks; "." nothing, "-" no position.
    std::string rows();
    // A whole pass, to its end.
    void damage(std::vector<IntVector2> places, DamageType type = DamageType::Match3,
                DamageOptions options = {});
    // Lets blocks fall and new ones come until nothing moves. More than 10 s of the game are a failure.
    void settle(const std::function<void()>& afterEachFrame = [] {});

    TestEngine engine;
    std::shared_ptr<InGameModel> level;
    Ref<InGameGrid> grid;
    Ref<DamagingManager> damaging;
    Ref<CollapseSolver> collapse;
    Ref<BlockFactoryController> blocks;
    Ref<TestSession> session;

private:
    Lock pause_; // of the falls
};

// A session that does nothing but remember.
class TestSession : public AbstractInGameCycleController {
public:
    double busyUntil = 0; // game time
    int step = 0;
    List<InGameResource> resources;

    void loadLvl(std::shared_ptr<LvlModel>) override {}
    void startGame() override {}
    void resume() override {}
    void pause() override {}
    void finishGame() override {}
    InGameState currentInGameState() const override { return InGameState::resumed; }
    GameResult currentGameResult() const override { return GameResult::unknown; }
    const std::shared_ptr<LvlModel>& currentLvl() const override { return lvl_; }
    const List<InGameResource>& currentInGameResources() const override { return resources; }
    const List<WinCondition>& currentWinConditions() const override { return goals_; }
    List<InGameResource> currentEndedInGameResources() const override { return {}; }
    List<WinCondition> currentUnexecutedWinConditions() const override { return {}; }
    int currentStep() const override { return step; }
    int preloseCount() const override { return 0; }
    bool forcedInGameResult() const override { return false; }
    float progress() const override { return 0; }
    bool areGoalsDecided() const override { return false; }
    UserIntervention lastUserInterventionType() const override { return UserIntervention::gridModification; }
    bool isLastUserInterventionContainsCombo() const override { return false; }
    int winStepCount() const override { return 0; }
    void setWinStepCount(int) override {}
    int calcPreWinSteps() const override { return 0; }
    void disablePreWin() override {}
    const Ref<InGameGrid>& grid() const override { return grid_; }
    const Ref<CollapseSolver>& collapseSolver() const override { return collapse; }
    const Ref<DamagingManager>& damagingManager() const override { return damaging; }
    const Ref<GridInputController>& gridInputController() const override { return input_; }
    void confirmActivityFor(double seconds) override;
    bool isSomethingHappening() const override;
    bool canSomethingHappen() const override { return false; }
    void waitForNothingToHappen(Action<> action) override { action(); }
    bool isUserInterventionAwaiting() const override { return true; }
    Lock lockInput() override { return {}; }

    Ref<InGameGrid> grid_;
    Ref<DamagingManager> damaging;
    Ref<CollapseSolver> collapse;

private:
    Ref<GridInputController> input_;
    std::shared_ptr<LvlModel> lvl_;
    List<WinCondition> goals_;
};

}
