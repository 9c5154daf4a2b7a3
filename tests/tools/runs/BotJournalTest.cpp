/*
 * Checks that a journal of bot results goes on after the last noted level when the arguments are
 * the same, and begins at the first level when they differ.
 */
#include "tools/runs/BotJournal.h"

#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

TEST(BotJournal, theSameCommandGoesOnAndAnotherBeginsAnew) {
    TestEngine engine;
    auto folder = Device::dataFolder() / "run";
    auto journal = [&](const std::string& karma) {
        RunArguments arguments;
        arguments.parse({"--data", folder, "--levels", "20-22", "--karma", karma});
        return BotJournal(arguments);
    };
    auto killed = journal("-10");
    EXPECT_EQ(killed.nextLevel(), 20);
    killed.note({{.isWon = true, .moves = 3, .movesTotal = 4}, {.moves = 9}}); // the other against the clock
    EXPECT_EQ(killed.nextLevel(), 21);

    EXPECT_EQ(journal("-10").nextLevel(), 21);
    EXPECT_EQ(journal("10").nextLevel(), 20);
    EXPECT_FALSE(Files::read(folder / "bot_stat.csv")) << "two runs aren't mixed";
    // The win has 3 moves to 4 in total, hence 0.75; the lost game gives 0. The run with karma 10
    // has set these lines aside.
    EXPECT_EQ(Files::read(folder / "bot_stat.csv.old"), "20;True;0;0.75\n20;False;0;0\n");
    EXPECT_EQ(journal("-10").nextLevel(), 20);
}

}
