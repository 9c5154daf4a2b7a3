#include "tools/runs/BotGame.h"
#include "tools/runs/Processes.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// All swaps of a game whose level adapts, with the board before each, as one number.
uint64_t play(int number) {
    int seed = number + 1; // 0 would be by chance
    uint64_t seen = 0;
    auto note = [&](std::string_view what) { seen = seen * 1000003 + std::hash<std::string_view>()(what); };
    BotGame game{.level = 14 + seed % 30, .seed = uint64_t(seed), .karma = float(seed % 21 - 10)};
    game.onBegin = [&](const Ref<FMInGameCycleController>& session) {
        session->shuffleStarted.add(
            {session, [&, session](const Ref<CellPosition>& first, const Ref<CellPosition>& second, bool) {
                 for (auto& position : session->grid()->globalCellPositionList())
                     note(position->block() ? position->block()->blockModel->view : "free");
                 for (auto& position : {first, second})
                     note(std::to_string(position->globalCol) + ',' + std::to_string(position->globalRow));
             }});
    };
    EXPECT_FALSE(game.play().isFaulty);
    return seen;
}

}

// Two hundred: GAMES=200 build/test_main --gtest_filter='BotGame.*'
TEST(BotGame, isTheSameMoveByMoveHoweverManyArePlayedAtOnce) {
    const char* more = std::getenv("GAMES");
    int games = more ? std::atoi(more) : 3;
    auto together = Processes::run<uint64_t>(games, play);
    std::set<uint64_t> different;
    for (int i = 0; i < games; ++i) {
        EXPECT_EQ(together[size_t(i)], play(i)) << "game " << i;
        different.insert(*together[size_t(i)]);
    }
    EXPECT_EQ(int(different.size()), games);
}

// What asks for a colour, such as lamps, buckets and pools of paint, asks for the slices that have taken its place.
TEST(BotGame, isNoHarderWithTheSlicesOfATournament) {
    for (int level : {33, 35, 38, 40, 74}) {
        BotGame game{.level = level, .seed = 5};
        auto plain = game.play();
        int slices = 0;
        game.hasSlices = true;
        game.onBegin = [&](const Ref<FMInGameCycleController>& session) {
            for (auto& position : session->grid()->globalCellPositionList())
                slices += position->block() && position->block()->blockModel->view == "cyanBlock";
        };
        auto withSlices = game.play();
        EXPECT_GT(slices, 5) << "level " << level;
        EXPECT_EQ(withSlices.moves, plain.moves) << "level " << level;
        EXPECT_EQ(withSlices.isWon, plain.isWon) << "level " << level;
    }
}

}
