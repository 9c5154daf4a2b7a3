// The first day of the story, broken off where a kill can leave it: after a save. Whoever goes on from there has paid each
// star once, and comes to the same island as who was never disturbed.
#include "engine/base/Files.h"
#include "story/dialogue/database/QuestLog.h"
#include "tests/main/life/PlayedGame.h"
#include "tests/main/life/Processes.h"
#include "tests/support/FaultyDisk.h"

namespace game {

class BrokenOffStoryTest : public testing::Test {
protected:
    static constexpr int every = 40; // of the saves is tried; 1 tries all

    ~BrokenOffStoryTest() override { std::filesystem::remove_all(root); }

    // To the end of the first day; a level is won whenever a star is lacking.
    static void playOn(PlayedGame& game) {
        constexpr const char* lastQuest = "pier_done";
        ASSERT_TRUE(game.island.finishTask());
        for (int steps = 0; QuestLog::getQuestState(lastQuest) < QuestState::ReadyToBeAbandoned; ++steps) {
            ASSERT_LT(steps, 20) << "the day doesn't end";
            if (!game.island.tasks()->canPay()) game.winLevel(10);
            ASSERT_TRUE(game.island.tasks()->doIt());
            ASSERT_TRUE(game.island.finishTask());
        }
        EXPECT_TRUE(game.isSaved());
    }

    static std::string island(PlayedGame& game) {
        std::string text;
        for (auto& [name, object] : game.island.field()->objects())
            if (auto thing = object.as<AbstractIsoStaticObject>(); thing && thing->currentStateSilent())
                text += name + " " + thing->currentStateSilent()->name + "\n";
        return text;
    }

    static void expectBalance(PlayedGame& game) {
        int levels = 0;
        for (auto& one : game.possessions()) levels += one.starts_with("level ");
        EXPECT_EQ(game.count("rum"), levels - game.starsOfPaidTasks());
    }

    const std::filesystem::path root = testing::TempDir() + "story-" + std::to_string(getpid()),
                                folder = root / "player";
};

TEST_F(BrokenOffStoryTest, goesOnAsIfNothingHadHappened) {
    int& saves = shared<int>();
    EXPECT_EQ(runInProcess([&] {
                  PlayedGame game(folder);
                  std::string known;
                  FaultyDisk::watch(folder);
                  FaultyDisk::beforeCall = [&] {
                      std::string progress = Files::read(folder / "ud.json").value_or("");
                      if (std::exchange(known, progress) == progress || saves++ % every) return;
                      PlayedGame::copy(folder, root / std::to_string(saves));
                  };
                  playOn(game);
                  FaultyDisk::beforeCall = {};
                  expectBalance(game);
                  Files::replace(root / "island", island(game));
              }),
              End::Normal);
    EXPECT_GT(saves, 100);
    for (int save = 1; save <= saves; save += every)
        EXPECT_EQ(runInProcess([&] {
                      PlayedGame game(root / std::to_string(save));
                      expectBalance(game);
                      playOn(game);
                      expectBalance(game);
                      EXPECT_EQ(island(game), Files::read(root / "island"));
                  }),
                  End::Normal)
            << "after save " << save;
}

}
