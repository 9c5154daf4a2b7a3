/*
 * Checks where rockets go, by asking HelperTargets for targets on small boards written as text.
 * One test draws so many targets that their shares can be shown as a picture of the board, another
 * compares isStray with what the goal needs, and the last sends real rockets through
 * InGameHelperBlockController while the board is locked. All of them use a session that start
 * builds anew for each level.
 */
#include "level/blocks/bonus/HelperTargets.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/blocks/bonus/InGameHelperBlockController.h"
#include "level/board/BlockFactoryController.h"
#include "level/session/FMInGameCycleController.h"
#include "models/ingame/LevelText.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class HelperTargetsTest : public testing::Test {
protected:
    // Puts the common head before the given level text, so a case names only its goals, board and
    // extras. Mistakes in the text are reported as failures, but loading goes on.
    void start(const std::string& level) {
        std::vector<LevelText::Problem> errors;
        auto model = std::make_shared<LvlModel>(1, "1");
        model->setInGame(
            LevelText::read("name: Test\nmoves: 30\ncolours: red green blue yellow\n" + level, errors));
        for (auto& error : errors) ADD_FAILURE() << error.line << ": " << error.text;
        // The session of the case before has to go first, as start runs several times in one test.
        if (session) destroyNow(session->node());
        session = SceneNode::create("Session")->add<FMInGameCycleController>();
        engine.frames(1);
        session->loadBoard(model);
        engine.frames(1);
    }
    // A picture of the board: "+" where more than a fifth of the rockets fly, "-" where the others do.
    std::string targets() {
        constexpr int rockets = 2000;
        std::map<IntVector2, int> hits;
        // A new HelperTargets for each shot, so that no choice depends on the one before. Shots
        // without a target count for no cell.
        for (int i = 0; i < rockets; ++i)
            if (auto target = HelperTargets(*session).getTargetPosition()) ++hits[*target];
        auto& sector = session->grid()->currentSector();
        std::string picture;
        // The top row comes first, as in the level text, so picture and board can be laid side by
        // side.
        for (int row = sector.height() - 1; row >= 0; --row, picture += '\n')
            for (int column = 0; column < sector.width(); ++column) {
                int count = hits[sector.toGlobal({column, row})];
                // The limit is 2000 / 5 = 400: 401 hits give "+", 1 to 400 give "-". A cell whose
                // share lies close to a fifth could tip either way, so the boards should keep
                // clear of that.
                picture += !count ? '.' : count > rockets / 5 ? '+' : '-';
            }
        return picture;
    }
    Ref<CellPosition> at(int column, int row) {
        return session->grid()->globalGetCellPositionForced({column, row});
    }

    engine::TestEngine engine;
    Ref<FMInGameCycleController> session;
};

}

TEST_F(HelperTargetsTest, rocketsServeTheGoalsAndSometimesClearTheWay) {
    // In the first case the 1 and the 2 on the board get a "+" each, while # and w get a "-"
    // because they are hit less often.
    const struct {
        const char *what, *level, *targets;
    } cases[] = {
        {"boxes, or what else is in the way",
         "goals: bv_box1 3\nlegend: w = bv_wall\nboard:\n  R G B Y\n  1 Y # w\n  B R G 2\n",
         "....\n+.--\n...+\n"},
        {"a colour, or any other block when nothing is in the way; never a rock",
         "goals: redBlock 9\nlegend: m = movesChangeBlockView + redBlock\nboard:\n  R G B Y\n  G m R B\n",
         "+---\n-.+-\n"},
        {"what holds things back that have to fall",
         "goals: bv_thing1 1\nlegend: t = bv_thing1\nboard:\n  G t Y G\n  R 1 G B\n  G B Y R\n",
         "-.--\n-+--\n-+--\n"},
        {"boxes that are to be collected are left to the player",
         "goals: fireworkRed 2\nlegend: f = fireworkRed\nboard:\n  R G B Y\n  G f Y B\n", "----\n-.--\n"},
        {"what stands on the only goal's mats and keeps them from spreading",
         "goals: make carpetCellView 8\nboard:\n  R 1 B Y\n  G B 1 B\nground:\n  . . . .\n  . . c c\n",
         "....\n..+.\n"},
        {"mats, or what is in their way",
         "goals: make carpetCellView 8, blueBlock 9\nboard:\n  R 1 G Y\n  G Y G R\nground:\n  . . . .\n  . . "
         "c "
         "c\n",
         ".+..\n..++\n"},
        {"ice, or any block",
         "goals: cell bv_ice1 1\nboard:\n  R G B Y\n  G Y R B\nground:\n  . . . .\n  . i . .\n",
         "----\n-+--\n"},
        {"what covers a find",
         "goals: cell bear_cell 1\nbears: 1 1x2\nboard:\n  R G B Y\n  G Y R B\nground:\n  . i . "
         ".\n  . i . .\n",
         "----\n-+--\n"},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        start(one.level);
        EXPECT_EQ(targets(), one.targets);
    }
}

TEST_F(HelperTargetsTest, aRocketThatHelpsNoGoalIsAStray) {
    const struct {
        const char* level; // what the goal needs is in the upper left corner
        bool hasBox;       // which is in the way
    } cases[] = {
        {"goals: iceBlock1 1\nlegend: i = iceBlock1 + redBlock\nboard:\n  i G B Y\n  G Y G B\n", false},
        {"goals: iceBlock1 1\nlegend: i = iceBlock1 + redBlock\nboard:\n  i G 1 Y\n  G Y G B\n", true},
        {"goals: cell bv_ice1 1\nboard:\n  R G B Y\nground:\n  i . . .\n", false},
    };
    for (auto& [level, hasBox] : cases) {
        SCOPED_TRACE(level);
        start(level);
        // Targets vary from shot to shot, so many are needed to see both helpful ones and strays.
        for (int i = 0; i < 200; ++i) {
            HelperTargets targets(*session);
            // Has to come before isStray, which speaks of the target chosen here.
            auto target = targets.getTargetPosition();
            // The upper left corner is {0, 1} on a board of two rows and {0, 0} on a board of one.
            bool isHelpful =
                IntVector2(*target) == IntVector2{0, session->grid()->currentSector().height() - 1} ||
                (hasBox && target->containsBlock("bv_box1"));
            // Checked both ways: a helpful target must not be called a stray, and any other must
            // be.
            ASSERT_EQ(targets.isStray(), !isHelpful) << target->debugCoordinatesString();
        }
    }
}

TEST_F(HelperTargetsTest, rocketsWaitWhileEveryPositionIsLocked) {
    start("goals: redBlock 99\nboard:\n  R G B Y\n  G 2 R B\n  B Y G R\n");
    std::vector<IntVector2> targets;
    S::di<BonusEffects>()->projectileLaunched.add(
        {session.get(), [&](const Projectile& one) { targets.push_back(*one.target); }});
    // The locks last as long as the list holds them, and clear below releases them all at once.
    auto locks = lockAll(session->grid()->globalCellPositionList());
    // Both are sent while no cell is free, so neither may launch before the locks are gone.
    for (int i = 0; i < 2; ++i) S::di<InGameHelperBlockController>()->sendRocket(at(0, 0));
    engine.seconds(1);
    EXPECT_TRUE(targets.empty());
    locks.clear();
    engine.seconds(1.5);
    // {1, 1} is the 2 in the middle row, counted from the bottom left.
    EXPECT_EQ(targets, (std::vector<IntVector2>{{1, 1}}))
        << "the other one finds nothing that takes two hits";
    // One life left shows that a single rocket has hit it.
    EXPECT_EQ(at(1, 1)->block()->lifeCount, 1);
    // The board of 4x3 has 12 blocks, so a rocket that wasn't given back would make it more.
    EXPECT_EQ(S::di<BlockFactoryController>()->busy(), 12) << "no rocket is left";
}

}
