/*
 * Checks what brings a goal of a loaded level forward and what doesn't. start() reads a level from
 * text, lets the test change it, loads it into a session and keeps the first goal. The tests then
 * destroy blocks or create cells on the board, as play would, and read the goal's numbers. In at()
 * row 0 is the bottom row.
 */
#include "level/goals/WinConditionGetSomeBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/CellFactoryController.h"
#include "level/session/FMInGameCycleController.h"
#include "models/ingame/LevelText.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Pictures that are on their way until the test lets them land.
class FlyingView : public AbstractBlockView {
public:
    void setModel(Ref<Block> block) override {
        block->view = this;
        // Taken off its parent, the picture doesn't go down with the block's node and stays in
        // flight until land().
        block->destroyEventHandler.add({this, [this] { node()->setParent(nullptr); }});
    }
    void land() {
        // The flag is set before the event is raised, so that listeners already find the view
        // destroyed.
        isDestroyed = true;
        onSceneNodeDestroyed.raise(this);
    }
};

class FlyingViews : public Scriptlet, public virtual IBlockViewFactory {
public:
    Ref<AbstractBlockView> createBlockView(const std::string&) override {
        return SceneNode::create("View")->add<FlyingView>();
    }
};

class WinConditionTest : public testing::Test {
protected:
    void start(
        const std::string& text, const std::function<void(InGameModel&)>& change = [](InGameModel&) {}) {
        std::vector<LevelText::Problem> errors;
        auto level = std::make_shared<LvlModel>(1, "1");
        level->setInGame(
            LevelText::read("name: Test\nmoves: 9\ncolours: red green blue yellow\n" + text, errors));
        for (auto& error : errors) ADD_FAILURE() << error.line << ": " << error.text;
        // Changes have to be made before loadBoard, since the session takes its goals from this
        // model.
        change(*level->inGame());
        session = SceneNode::create("Session")->add<FMInGameCycleController>();
        engine.frames(1);
        session->loadBoard(level);
        goal = session->currentWinConditions()[0];
    }
    Ref<CellPosition> at(int column, int row) {
        return session->grid()->globalGetCellPositionForced({column, row});
    }

    engine::TestEngine engine;
    Ref<FMInGameCycleController> session;
    std::shared_ptr<WinCondition> goal;
};

}

TEST_F(WinConditionTest, countsBlocksWhenTheyHaveLanded) {
    // Registered before start(), so that the blocks of the board get these pictures when they are
    // made.
    SceneComponentProvider::registerComponent<IBlockViewFactory>(
        SceneNode::create("Views")->add<FlyingViews>());
    start("goals: redBlock 2\nboard:\n  R R R\n  G B Y\n  B Y G\n  1 1 1\n");
    std::vector<LifeRef<AbstractBlockView>> flying;
    for (int i = 0; i < 3; ++i) {
        EXPECT_TRUE(at(i, 3)->block()->isTarget());
        // The view is kept before destroySelf(), as the block can't be relied on to lead to it
        // afterwards.
        flying.push_back(at(i, 3)->block()->view);
        at(i, 3)->block()->destroySelf();
    }
    EXPECT_EQ(goal->remaining(), 2);
    EXPECT_TRUE(goal->isFlying());
    flying[1].as<FlyingView>()->land();
    EXPECT_EQ(goal->remaining(), 1);
    flying[0].as<FlyingView>()->land();
    EXPECT_TRUE(goal->checkOnWin());
    // The third landing is one too many, and the value stays at the required 2.
    flying[2].as<FlyingView>()->land();
    EXPECT_EQ(goal->currentValue(), 2);
    EXPECT_FALSE(goal->isFlying());
}

TEST_F(WinConditionTest, silentOnesDontCountAndWhatIsLeftDiesNormally) {
    start("goals: redBlock 1\nboard:\n  R B R\n  G B R\n  B Y G\n");
    // The argument makes the destruction silent, so the goal still lacks its one block.
    at(0, 2)->block()->destroySelf(true);
    EXPECT_EQ(goal->remaining(), 1);
    at(2, 2)->block()->destroySelf();
    EXPECT_TRUE(goal->checkOnWin()) << "without a picture at once";
    EXPECT_FALSE(at(2, 1)->block()->isTarget());
}

TEST_F(WinConditionTest, strongerOnesCountForWeakerOnes) {
    start(
        "goals: bv_box1 2, bv_box3 2, cell bv_ice1 1\nboard:\n  1 3 1\n  3 B R\n  B Y G\nground:\n  i . .\n");
    auto& goals = session->currentWinConditions();
    // Matching runs one way: box 3 counts for the goal of box 1, but box 1 doesn't count for the
    // goal of box 3.
    EXPECT_TRUE(goals[0]->isMatchedTarget("bv_box3"));
    EXPECT_FALSE(goals[1]->isMatchedTarget("bv_box1"));
    EXPECT_TRUE(goals[2]->isMatchedTarget("bv_ice2"));
    EXPECT_FALSE(goals[2]->isMatchedTarget("carpetCellView"));
}

TEST_F(WinConditionTest, aBoardIsToBeCoveredWhole) {
    start("goals: make carpetCellView 1\nboard:\n  R G B Y\n  G B Y R\n  B Y R G\nground:\n  c c c c\n  c . "
          ". .\n"
          "  . . . .\n");
    EXPECT_EQ(goal->currentValue(), 5);
    // The board's 4 columns by 3 rows make 12, whatever number the text gives. The 5 carpets
    // already lying there count from the start.
    EXPECT_EQ(goal->requiredValue(), 12);
    auto carpet = at(0, 2)->cells()[0]->cellModel;
    S::di<CellFactoryController>()->createCell(carpet, *at(3, 0));
    EXPECT_EQ(goal->currentValue(), 6);
}

TEST_F(WinConditionTest, pointsComeFromAllThatGoes) {
    start("goals: redBlock 1\nboard:\n  R G B\n  G B R\n  B Y G\nground:\n  i . .\n", [](InGameModel& level) {
        auto score = std::make_shared<ScoreWinConditionModel>();
        // A block brings 100. The ice cell must bring 1000, as 1150 - 100 - 1000 leaves the 50
        // expected below, and the last block takes the score to 1200, past the target. This goal
        // replaces the red one from the text.
        score->targetScore = 1150;
        level.winConditionModels = {score};
    });
    at(0, 2)->block()->destroySelf(true);
    EXPECT_EQ(goal->currentValue(), 0);
    at(1, 2)->block()->destroySelf();
    EXPECT_EQ(goal->currentValue(), 100);
    at(0, 2)->cells()[0]->destroySelf();
    EXPECT_EQ(goal->remaining(), 50);
    at(2, 0)->block()->destroySelf();
    EXPECT_TRUE(goal->checkOnWin());
}

TEST_F(WinConditionTest, aBlockMayBeTakenOutOfTheGoal) {
    start("goals: redBlock 1\nboard:\n  R G B\n  G B R\n  B Y G\n");
    auto collecting = std::dynamic_pointer_cast<WinConditionGetSomeBlock>(goal);
    // The red block struck off here leaves the goal open when it goes, while the other red one
    // still counts.
    collecting->removeBlockFromTargets(at(0, 2)->block());
    at(0, 2)->block()->destroySelf();
    EXPECT_FALSE(goal->checkOnWin());
    at(2, 1)->block()->destroySelf();
    EXPECT_TRUE(goal->checkOnWin());
}

TEST_F(WinConditionTest, ivyThatGrowsMustGoToo) {
    start("goals: cell ivyCellView 2\nlegend: v = ivyCellView\nboard:\n  R G B Y\n  G B Y R\n  B Y R G\n"
          "ground:\n  v v . .\n  i . . .\n  . . . .\n");
    auto grow = [&](const CellPosition& like) {
        S::di<CellFactoryController>()->createCell(like.cells()[0]->cellModel, *at(3, 0));
    };
    // Ice lies at 0,1, and one more ice cell changes nothing. Ivy lies at 0,2, so copying that
    // raises the number to reach from 2 to 3.
    grow(*at(0, 1));
    EXPECT_EQ(goal->requiredValue(), 2);
    grow(*at(0, 2));
    EXPECT_EQ(goal->requiredValue(), 3);
    EXPECT_EQ(goal->remaining(), 3);
}

}
