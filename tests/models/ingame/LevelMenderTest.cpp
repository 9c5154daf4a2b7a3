/*
 * Checks that a level with parts that can't work is repaired in place, or reported as not playable
 * when too little is left. `mend` reads a level from text, runs `LevelMender` on it and hands back
 * the level, the verdict and what was logged. Some tests then damage that mended level by hand and
 * run the mender again, under a `TestEngine` of their own, since the one inside `mend` is gone by
 * then.
 */
#include "models/ingame/LevelMender.h"
#include "engine/base/Log.h"
#include "models/ingame/LevelText.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

namespace {

struct Mended {
    std::shared_ptr<InGameModel> level;
    bool canBePlayed;
    std::string log;
};

// `goals` and what follows them; the board is 4 x 3 unless `rows` says otherwise.
Mended mend(const std::string& lines, const std::string& rows = "  o o o o\n  o o o o\n  o o o o\n") {
    TestEngine engine;
    std::vector<LevelText::Problem> errors;
    Mended result;
    result.level = LevelText::read(
        "name: Bay\nmoves: 9\ncolours: red green blue\ngoals: " + lines + "board:\n" + rows, errors);
    for (auto& error : errors) ADD_FAILURE() << error.line << ": " << error.text;
    Action<std::string, std::string, Log::Level> onLog{
        [&](const std::string& text, const std::string&, Log::Level) { result.log += text + '\n'; }};
    // The listener writes into the local `result`, so it has to be removed again before this
    // function returns.
    Log::received.add(onLog);
    result.canBePlayed = LevelMender::mend(*result.level);
    Log::received.remove(onLog);
    return result;
}

}

// The upper drawn row is row 2, counted from 0. The left obstacle is whole; the right one has no
// `d` at {4, 1}, so its three other parts go and the goal falls from 2 to 1. The log counts from
// 1: {3, 2} is "column 4, row 3".
TEST(LevelMender, leavesOutAnObstacleThatCannotWorkAndLowersItsGoal) {
    auto [level, canBePlayed, log] = mend("bv_ePirateMain 2, redBlock 5\nlegend: a = bv_ePirateTopLeft + "
                                          "bv_ePirateMain, b = bv_ePirateTopRight, "
                                          "c = bv_ePirateBottomLeft, d = bv_ePirateBottomRight\n",
                                          "  a b o a b\n  c d o c o\n  o o o o o\n");
    EXPECT_TRUE(canBePlayed);
    EXPECT_NE(log.find("column 4, row 3"), std::string::npos) << log;
    EXPECT_EQ(level->getCellPositionByCoordinates(0, 2)->blockStack.size(), 2u) << "the whole one stays";
    for (auto [column, row] : {std::pair{3, 2}, {4, 2}, {3, 1}})
        EXPECT_TRUE(level->getCellPositionByCoordinates(column, row)->blockStack.empty());
    auto& goals = level->winConditionModels;
    ASSERT_EQ(goals.size(), 2u);
    EXPECT_EQ(std::static_pointer_cast<BlockWinConditionModel>(goals[0])->targetBlockCount, 1);
}

TEST(LevelMender, leavesOutBeltsAndWaysWithAGap) {
    auto level = mend("home, redBlock 5\ntunnel: 1,1 4,1\nbelt: 1,2 2,2 2,3 1,3\n").level;
    EXPECT_EQ(level->conveyers.size(), 1u);
    EXPECT_EQ(level->winConditionModels.size(), 2u);
    // One cell less leaves a hole before the end of the tunnel, and the line below opens the ring
    // of four belt cells.
    level->tunnel.path.pop_back();
    level->conveyers[0]->conveyerNodes.pop_back();
    TestEngine engine;
    EXPECT_TRUE(LevelMender::mend(*level));
    EXPECT_TRUE(level->conveyers.empty());
    EXPECT_FALSE(level->tunnel.isInited());
    EXPECT_EQ(level->winConditionModels.size(), 1u) << "nobody has to walk home";
}

TEST(LevelMender, refusesWhatLeavesNothingToPlay) {
    EXPECT_FALSE(mend("home\n").canBePlayed);
    auto level = mend("redBlock 5\n").level;
    TestEngine engine;
    for (auto spoil : {+[](InGameModel& board) { board.cellPositionModels.clear(); },
                       +[](InGameModel& board) { board.gameResourceModels.clear(); },
                       +[](InGameModel& board) { board.generationRulesModels.clear(); }}) {
        // Each change gets its own copy, which is playable at first, so the refusal comes from
        // that change alone.
        auto spoilt = level->deepClone();
        EXPECT_TRUE(LevelMender::mend(*spoilt));
        spoil(*spoilt);
        EXPECT_FALSE(LevelMender::mend(*spoilt));
    }
}

TEST(LevelMender, aQueueSuppliesTheBoardOnlyIfItNeverEnds) {
    for (auto [times, isEndless] : {std::pair{"x9", false}, {"x-1", true}}) {
        auto level = mend("redBlock 5\nqueue: 1,3 redBlock greenBlock " + std::string(times) + "\n").level;
        // Without these rules the queue is the one source of new blocks left.
        level->generationRulesModels.clear();
        TestEngine engine;
        EXPECT_EQ(LevelMender::mend(*level), isEndless) << times;
    }
}

}
