/*
 * Checks that unsaved work on a level survives the end of the program, and that the printed table
 * of bot games is read rightly. A LevelFile keeps the drawn text together with what the file held
 * when it was opened. Keeping goes through FileWriter, so the tests call finish before they open
 * the level again.
 */
#include "tools/editor/LevelFile.h"

#include "core/files/FileWriter.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "tests/support/TestGame.h"
#include "tools/editor/BotGames.h"

namespace game {

TEST(LevelFile, whatWasNotSavedIsThereAfterACrash) {
    TestGame engine;
    auto levels = Device::dataFolder() / "levels";
    Files::replace(levels / "7.level", "old");
    // The object is gone at the end of the line, so whatever the later one knows must come from
    // the disk.
    LevelFile(levels, 7).keep("drawn");
    FileWriter::finish();
    Files::replace(levels / "7.level", "written by somebody else");

    LevelFile later(levels, 7);
    EXPECT_EQ(later.kept(), "drawn");
    EXPECT_EQ(later.takeKept(), "drawn");
    EXPECT_EQ(later.opened(), "old") << "so it is known that the file has changed since";
    // Accepting the text settles the matter, so the next one to open the level finds nothing kept.
    later.accept("drawn");
    EXPECT_FALSE(LevelFile(levels, 7).kept());
}

TEST(LevelFile, sameNumbersOfSeveralFoldersAreKeptApart) {
    TestGame engine;
    auto levels = Device::dataFolder() / "levels";
    Files::replace(levels / "night" / "7.level", "dark");
    // The kept text belongs to 7 in the main folder and must not turn up for night/7.
    LevelFile(levels, 7).keep("drawn by day");
    FileWriter::finish();
    LevelFile night(levels, 7, "night");
    EXPECT_EQ(night.name(), "night/7.level");
    EXPECT_EQ(night.opened(), "dark");
    EXPECT_FALSE(night.kept());
}

TEST(BotGames, readsWhatTheProgramPrints) {
    const std::string captions = "level   won   left   half  4 of 5 within   losses got to\n";
    auto usual = BotGames::read(captions + "   60   41 %    3.2      -              -   82 %\n");
    ASSERT_TRUE(usual);
    EXPECT_EQ(usual->won, 41);
    EXPECT_EQ(usual->left, "3.2");
    EXPECT_EQ(usual->gotTo, "82 %");
    // A level that is won each time has no losses, so its last column is blank and gotTo comes out
    // empty.
    auto easy = BotGames::read(captions + "    1  100 %   12.0      9             11   \n");
    ASSERT_TRUE(easy);
    EXPECT_EQ(easy->gotTo, "");
    EXPECT_FALSE(BotGames::read(""));
    // Captions without a row below them are no result.
    EXPECT_FALSE(BotGames::read(captions));
}

}
