/*
 * Checks the order in which a run of bots hands out levels, and that a saved run goes on where it
 * stopped. The state keeps a queue of levels and a list of finished games. In player mode that
 * list decides whether a player stays at a level, so the caller must add a record after each game
 * and before it asks for the next level.
 */
#include "level/bots/BotRunningState.h"

#include "data/gem/BaseGEModelManager.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

struct BotRunning : testing::Test {
    // Three levels with the ids 1 to 3 and the names A, B and C. They also go into the catalogue,
    // which load() is given to read a saved run.
    BotRunning() {
        for (int i = 1; i <= 3; ++i)
            levels.push_back(std::make_shared<LvlModel>(i, std::string(1, char('A' + i - 1))));
        catalogue->addOrUpdateModels(Type::of<LvlModel>(), {levels.begin(), levels.end()}, true);
        state.levelPassQueue = levels;
    }

    // What is played until the run ends, when `isWon` says how.
    std::string play(const std::function<bool(const std::string& level, int pass)>& isWon) {
        std::string played;
        while (auto level = state.beginNextLevel()) {
            played += level->name();
            auto* player = state.currentPlayer();
            state.passesInfo.push_back({.level = level,
                                        .isWin = isWon(level->name(), int(state.passesInfo.size())),
                                        .playerID = player ? player->id : 0});
        }
        return played;
    }

    TestEngine engine;
    std::shared_ptr<BaseGEModelManager> catalogue =
        std::make_shared<BaseGEModelManager>(std::vector{&Type::of<LvlModel>()});
    std::vector<std::shared_ptr<LvlModel>> levels;
    BotRunningState state;
};

TEST_F(BotRunning, playsEachLevelSoManyTimes) {
    state.targetLevelPass = 2;
    // True before the first level is begun as well as after the last one.
    EXPECT_TRUE(state.isFinished());
    EXPECT_EQ(play([](auto&, int) { return false; }), "AABBCC");
    EXPECT_TRUE(state.isFinished());
    EXPECT_EQ(state.totalPassesCount(), 6);

    EXPECT_EQ(state.beginNextLevel(), levels[0]);
    // After the end the run begins again at A. The argument true leaves A although it has had just
    // one of its two passes.
    EXPECT_EQ(state.beginNextLevel(true), levels[1]);
    EXPECT_EQ(state.currentLevelPass, 1);
}

TEST_F(BotRunning, eachPlayerTriesALevelUntilItIsWon) {
    state.passMode = BotRunningState::playerMode;
    state.players = {BotPlayerInfo(7), BotPlayerInfo(8)};
    state.maxPlayerPasses = 5;
    // The limit of five games holds per player and over the levels together. The first one wins A,
    // wins B with game 3 and ends with C. The second wins A as game 5 and loses B four times,
    // which uses up the five before C.
    EXPECT_EQ(play([](auto& level, int pass) { return level != "B" || pass == 3; }), "ABBBCABBBB");
    EXPECT_TRUE(state.isFinished());
}

// A run may break off before its first game is noted.
TEST_F(BotRunning, withoutARecordThePlayerStaysAtTheLevel) {
    state.passMode = BotRunningState::playerMode;
    state.players = {BotPlayerInfo(7)};
    state.maxPlayerPasses = 5;
    EXPECT_EQ(state.beginNextLevel(), levels[0]);
    EXPECT_EQ(state.beginNextLevel(), levels[0]);
}

TEST_F(BotRunning, goesOnFromItsFile) {
    state.isGamePlayAdaptivity = true;
    state.targetLevelPass = 2;
    state.players = {BotPlayerInfo(7)};
    // Begins the first of two passes of A, so the saved run stands in the middle of that level.
    state.beginNextLevel();
    state.passesInfo = {{.level = levels[0],
                         .isWin = true,
                         .scores = 1234.9f,
                         .progress = 1,
                         .resourceSpent = 0.75f,
                         .resourceTotal = 20,
                         .playerID = 7}};
    EXPECT_FALSE(BotRunningState::exists());
    state.save();
    ASSERT_TRUE(BotRunningState::exists());

    auto read = BotRunningState::load(*catalogue);
    EXPECT_EQ(read.toJson().toString(), state.toJson().toString());
    EXPECT_TRUE(read.isGamePlayAdaptivity);
    EXPECT_EQ(read.players[0].randomChance, state.players[0].randomChance);
    // The part after the point is lost in the file: 1234.9 comes back as 1234.
    EXPECT_EQ(read.passesInfo[0].scores, 1234);
    EXPECT_EQ(read.passesInfo[0].toCsv(), "A;True;1;0.75");
    // A is still owed its second pass; B follows after that.
    EXPECT_EQ(read.beginNextLevel(), levels[0]);
    EXPECT_EQ(read.beginNextLevel(), levels[1]);
}

}
