/*
 * Shipped levels and special test levels are loaded into a real session, played by a swap or two
 * cells' exchange and checked once the board has come to rest. Starting a board destroys the
 * session before it, so one test can go through many boards. The swap helper drives the frames and
 * returns when the player may move again or the result is known, and the checks rely on that
 * moment.
 */
#include "engine/base/Random.h"
#include "level/spare/KDInGameCycleController.h"
#include "models/ingame/LobbyData.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class PlayedLevelsTest : public testing::Test {
protected:
    template<class Session = FMInGameCycleController> void start(std::shared_ptr<InGameModel> board) {
        // A fatal assertion leaves only this helper, not the test that called it.
        ASSERT_TRUE(board);
        if (session) destroyNow(session->node());
        auto level = std::make_shared<LvlModel>(1, "1");
        level->setInGame(board);
        // The session type may be replaced, but it is kept as the common base that the other
        // helpers use.
        session = SceneNode::create("Session")->add<Session>();
        engine.frames(1);
        session->loadBoard(level);
        session->startGame();
        session->resume();
        engine.frames(20);
    }
    std::vector<LifeRef<Block>> blocks() {
        std::vector<LifeRef<Block>> found;
        for (auto& position : session->grid()->globalCellPositionList()) found.push_back(position->block());
        return found;
    }
    // Columns and rows count from 0. Waits until the player may move again, or the level is decided.
    void swap(IntVector2 first, IntVector2 second) {
        auto& grid = *session->grid();
        ASSERT_TRUE(
            session->swap(grid.globalGetCellPositionForced(first), grid.globalGetCellPositionForced(second)));
        // One frame runs before the first look, because the board may still seem idle right after
        // the swap. After 1280 frames without rest the test fails instead of hanging.
        for (int i = 0; i < 64 * 20; ++i) {
            engine.frames(1);
            if (session->currentGameResult() != GameResult::unknown ||
                (!session->isSomethingHappening() && !session->canSomethingHappen() &&
                 session->isUserInterventionAwaiting() && grid.isAllCellPositionsUnlocked()))
                return;
        }
        ADD_FAILURE() << "the board never comes to rest";
    }

    TestEngine engine;
    Ref<FMInGameCycleController> session;
};

}

TEST_F(PlayedLevelsTest, theFirstLessonsMakeWhatTheyTellAndNothingElse) {
    struct Lesson {
        int level, blocks;
        std::string bonus;
    };
    // Level, blocks that vanish, bonus that appears. In level 2 the swap removes four blocks and
    // leaves one firework.
    for (const Lesson& lesson : {Lesson{1, 3, ""}, {2, 4, "fireworkBlockView"}, {4, 5, "bigBombBlockView"}}) {
        auto board = TestBoard::shippedLevel(lesson.level);
        for (uint64_t seed = 1; seed <= 200; ++seed) {
            SCOPED_TRACE("level " + std::to_string(lesson.level) + ", seed " + std::to_string(seed));
            // Set before the start, so that whatever the session draws from the shared generator
            // follows from the seed in the trace.
            Random::shared() = Random(seed);
            start(board);
            auto before = blocks();
            auto& places = board->newHints.at(0).unlockedCellPos;
            swap(places.at(0), places.at(1));
            auto after = blocks();
            // Blocks are compared by identity, so one that fell to another cell is not gone. An
            // exact count also rules out that falling blocks match by chance.
            auto isGone = [&](auto& block) { return !std::ranges::count(after, block); };
            ASSERT_EQ(std::ranges::count_if(before, isGone), lesson.blocks);
            // The views are joined without a gap, so a second bonus, even of the same kind, would
            // make the text differ.
            std::string bonuses;
            for (auto& block : after)
                if (!block->blockModel->isBasicColored()) bonuses += block->blockModel->view;
            ASSERT_EQ(bonuses, lesson.bonus);
        }
    }
}

TEST_F(PlayedLevelsTest, aWindowBeforeTheLevelAsksForAsManyMatsAsTheLevelItself) {
    for (int level : {19, 22, 37, 43}) {
        auto board = TestBoard::shippedLevel(level);
        start(board);
        LobbyData summary;
        summary.update(*board);
        auto& goal = *session->currentWinConditions().at(0);
        // Compares the view and the number together, with the number taken from the session's
        // first goal before any move.
        EXPECT_EQ(summary.targets.at(0), (LobbyData::Target{"carpetCellView", goal.remaining()})) << level;
    }
}

TEST_F(PlayedLevelsTest, testLevelsDoWhatTheyAreFor) {
    start(TestBoard::testLevel("two_sectors"));
    EXPECT_EQ(session->grid()->currentSector().sectorID(), 0) << "its box is still wanted";
    EXPECT_FALSE(session->availableShuffles().empty());

    // The swap must leave exactly two kegs on the board and the level undecided.
    start(TestBoard::testLevel("two_fuses"));
    swap({1, 0}, {1, 1});
    EXPECT_EQ(session->currentGameResult(), GameResult::unknown);
    auto isKeg = [](auto& block) { return block->blockModel->view.ends_with("Tnt"); };
    EXPECT_EQ(std::ranges::count_if(blocks(), isKeg), 2);

    start(TestBoard::testLevel("against_the_clock"));
    swap({1, 0}, {1, 1});
    EXPECT_NE(session->currentGameResult(), GameResult::unknown);
    // The swap helper returns in the first frame with a result, so this is what was left at that
    // moment.
    EXPECT_GE(session->currentInGameResources().at(0)->amount(), 60);

    start<KDInGameCycleController>(TestBoard::testLevel("ends_with_lines"));
    swap({1, 0}, {1, 1});
    EXPECT_NE(session->currentGameResult(), GameResult::unknown);
    EXPECT_GE(session->currentInGameResources().at(0)->amount(), 6);
}

}
