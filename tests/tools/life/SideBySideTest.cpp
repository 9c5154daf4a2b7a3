// Two devices of one player go through the story at the same time, against one server, and are killed now and then. When they
// have met, both have the same of everything.
//
//   build/test_tools_life --gtest_filter='SideBySide*' --rounds 20 [--seed 7]
#include "engine/base/Files.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/QuietStory.h"
#include "tests/support/ServerProgram.h"
#include "tests/tools/life/Endurance.h"
#include "tests/tools/life/Processes.h"
#include "tests/tools/life/Session.h"

namespace game {

class SideBySideTest : public testing::Test {
protected:
    ~SideBySideTest() override { std::filesystem::remove_all(root); }

    pid_t play(const std::string& device, int clock) {
        int calls = random.range(50, 600), ownSeed = random.range(0, 1'000'000);
        return beginProcess([=, this] {
            FaultyDisk::watch(root / device);
            PlayedGame game(root / device, server.url(), clock);
            FaultyDisk::callsLeft = calls;
            FaultyDisk::then = FaultyDisk::Fault::Kill;
            Random chance{uint64_t(ownSeed)};
            for (int deeds = 0; deeds < 30; deeds++) {
                Diary diary;
                Session(game, diary, chance).play(1);
                for (int i = 0; i < 200; i++) game.frameWithServer();
            }
        });
    }
    // A line for each value, but for what each device has of its own.
    std::string meet(const std::string& device, int clock) {
        EXPECT_EQ(runInProcess([&] {
                      PlayedGame game(root / device, server.url(), clock);
                      game.meetServer();
                      breakOffTalk();
                      Files::replace(root / "everything", game.everything());
                  }),
                  End::Normal);
        return Files::read(root / "everything").value_or("");
    }

    const std::filesystem::path root = testing::TempDir() + "side-by-side-" + std::to_string(getpid());
    ServerProgram server{root / "server"};
    Random random{Endurance::seed};
};

TEST_F(SideBySideTest, bothDevicesEndWithTheSame) {
    for (int round = 1; round <= Endurance::rounds && !HasFailure(); round++) {
        SCOPED_TRACE("round " + std::to_string(round) + " of --seed " + std::to_string(Endurance::seed));
        int clock = round * 7200;
        std::vector players{play("phone", clock), play("tablet", clock + 1)};
        for (pid_t player : players) EXPECT_NE(endOf(player), End::ChecksFailed);
        std::string phone, tablet;
        for (int i = 0; i < 2; i++) {
            phone = meet("phone", clock + 3600);
            tablet = meet("tablet", clock + 3600);
        }
        EXPECT_EQ(phone, tablet);
    }
}

TEST_F(SideBySideTest, whatComesOnceADayCountsOnceForBoth) {
    struct Amounts {
        int gold, tools;
    };
    auto amountsOf = [](const PlayedGame& game) {
        return Amounts{game.count("gold") - game.giftsOfStory().gold, game.count(PlayedGame::tool)};
    };
    for (const char* device : {"phone", "tablet"}) meet(device, 0);
    auto& taken = shared<Amounts>();
    for (const char* device : {"phone", "tablet"})
        EXPECT_EQ(runInProcess([&] {
                      PlayedGame game(root / device); // without a network
                      hearFirstTalk();
                      breakOffTalk();
                      game.engine.seconds(2);
                      Diary diary{};
                      Session session(game, diary, random);
                      session.takeParcel();
                      session.takeBox();
                      session.takeRank();
                      EXPECT_EQ(diary.begun, 3);
                      EXPECT_TRUE(game.isSaved());
                      taken = amountsOf(game);
                  }),
                  End::Normal);
    EXPECT_GT(taken.gold, PlayedGame::firstGold);
    for (const char* device : {"phone", "tablet", "phone"})
        EXPECT_EQ(runInProcess([&] {
                      PlayedGame game(root / device, server.url());
                      game.meetServer();
                      Amounts now = amountsOf(game);
                      EXPECT_EQ(now.gold, taken.gold) << device;
                      EXPECT_EQ(now.tools, taken.tools) << device;
                  }),
                  End::Normal);
}

}
