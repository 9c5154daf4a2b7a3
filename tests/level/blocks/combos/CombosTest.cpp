/*
 * Swaps every listed pair of blocks in the middle of a 9x9 board and checks that enough is
 * destroyed and that the board comes to rest whole. start writes the level as text, builds a fresh
 * session and attaches the listeners that count; settle then runs frames until the game waits for
 * the player again. The counter is set to zero only after the opening frames, so a test has to
 * swap after start and read it after settle.
 */
#include "level/blocks/combos/BaseShuffleComboFactoryController.h"
#include "level/session/FMInGameCycleController.h"
#include "models/ingame/LevelText.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// A quiet board of 9x9 without a ready match, in whose middle two blocks stand side by side.
class CombosTest : public testing::Test {
protected:
    // The goal of 999 red blocks is far more than one swap can collect, so the level isn't won in
    // the middle of a case.
    void start(const std::string& left, const std::string& right) {
        std::string text = "name: Test\nmoves: 9\ngoals: redBlock 999\ncolours: red green blue yellow\n"
                           "legend: 1 = " +
                           left + ", 2 = " + right + "\nboard:\n";
        for (int row = 8; row >= 0; --row) {
            // Odd rows are shifted by two colours: above the R in column 0 of row 0 stands a B. No
            // two neighbours are equal, so there is no match before the swap.
            for (int column = 0; column < 9; ++column)
                text += row == 4 && column == 4   ? " 1"
                        : row == 4 && column == 5 ? " 2"
                                                  : std::string(" ") + "RGBY"[(column + 2 * (row % 2)) % 4];
            text += '\n';
        }
        std::vector<LevelText::Problem> errors;
        auto level = std::make_shared<LvlModel>(1, "1");
        level->SetInGame(LevelText::Read(text, errors));
        for (auto& error : errors) ADD_FAILURE() << error.line << ": " << error.text;
        // Each case gets a session of its own, and the old one must be gone before the next is
        // created.
        if (session) destroyNow(session->node());
        session = SceneNode::create("Session")->add<FMInGameCycleController>();
        engine.frames(1);
        session->loadBoard(level);
        session->startGame();
        session->resume();
        // Lets the start of the game run its course before anything is counted.
        engine.frames(20);
        for (auto& position : session->Grid()->globalCellPositionList())
            for (auto& block : position->BlockStack())
                block->destroyEventHandler.add({session.get(), [this](Ref<Block>, bool) { ++destroyed; }});
        destroyed = 0;
    }
    Ref<CellPosition> at(int column, int row) {
        return session->Grid()->GlobalGetCellPositionForced({column, row});
    }
    // Rest needs all four conditions at once: nothing going on, nothing about to, the player's
    // turn and no locked cell. They are looked at only after a frame, so that a swap made just
    // before can take effect.
    void settle() {
        // Gives up after 1920 frames. The failure doesn't stop the test, so the caller's checks
        // still run and show the state that the board is stuck in.
        for (int i = 0; i < 64 * 30; ++i) {
            engine.frames(1);
            if (!session->IsSomethingHappening() && !session->CanSomethingHappen() &&
                session->IsUserInterventionAwating() && session->Grid()->isAllCellPositionsUnlocked())
                return;
        }
        ADD_FAILURE() << "the board never comes to rest";
    }

    engine::TestEngine engine;
    Ref<FMInGameCycleController> session;
    int destroyed = 0; // of the blocks that stood there at the start
};

}

TEST_F(CombosTest, everyPairGoesOffAndLeavesNothingBehind) {
    const std::string multicolour = "multicolorBlock", firework = "fireworkBlockView",
                      bomb = "bigBombBlockView", tnt = "tntBombBlockView", bigTnt = "bigTntBombBlockView";
    // Lower bounds for the blocks that stood there at the start; with 81 none of them may be left.
    const struct {
        std::string left, right;
        int least; // destroyed blocks
    } cases[] = {
        {firework, "greenBlock", 6},
        {bomb, "greenBlock", 20},
        {tnt, "greenBlock", 36},
        {bigTnt, "greenBlock", 45},
        {firework, firework, 11},
        {firework, bomb, 15},
        {firework, tnt, 16},
        {firework, bigTnt, 18},
        {bomb, bomb, 55},
        {bomb, tnt, 60},
        {bomb, bigTnt, 70},
        {tnt, tnt, 70},
        {tnt, bigTnt, 75},
        {bigTnt, bigTnt, 81},
        {multicolour, "greenBlock", 19},
        {multicolour, firework, 45},
        {multicolour, bomb, 70},
        {multicolour, tnt, 75},
        {multicolour, bigTnt, 78},
        {multicolour, multicolour, 81},
    };
    for (auto& one : cases)
        for (bool isCrossed : {false, true}) {
            SCOPED_TRACE(one.left + " + " + one.right + (isCrossed ? ", from the right" : ""));
            start(one.left, one.right);
            // Crossing exchanges the arguments of Swap but not the blocks, so both directions have
            // to reach the same count.
            auto first = at(isCrossed ? 5 : 4, 4), second = at(isCrossed ? 4 : 5, 4);
            ASSERT_TRUE(session->Swap(first, second));
            settle();
            EXPECT_GE(destroyed, one.least);
            EXPECT_EQ(session->CurrentStep(), 1);
            // A cell left locked, empty or with a half collapsed block would stay so for the rest
            // of the game, hence the look at each position.
            for (auto& position : session->Grid()->globalCellPositionList()) {
                ASSERT_FALSE(position->IsLock());
                ASSERT_TRUE(position->block());
                ASSERT_FALSE(position->block()->IsKindaCollapsing);
            }
        }
}

}
