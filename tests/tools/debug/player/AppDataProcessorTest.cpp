/*
 * Saves the player's files and settings under a name, changes them and loads them back, on a
 * folder of its own. The first test goes through a full save with a setting of each kind, the
 * second through a file that gives only names and texts. The last one tries names that would lead
 * out of the folder for saves or can't be a file name there.
 */
#include "tools/debug/player/AppDataProcessor.h"

#include "core/settings/DeviceIDHelper.h"
#include "engine/base/Error.h"
#include "engine/base/Files.h"
#include "tests/support/TestGame.h"

#include <unistd.h>

namespace game {

class AppDataProcessorTest : public testing::Test {
protected:
    ~AppDataProcessorTest() override {
        // The order matters: if the folder went first, the settings written afterwards would bring
        // it back.
        engine.reset(); // which writes the settings
        std::filesystem::remove_all(folder);
    }
    static Options options(const std::filesystem::path& folder) {
        Options options = Options::test();
        options.data = folder;
        return options;
    }

    // The process number keeps test runs at the same time apart. The folder is declared before the
    // engine, whose options need it.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("saves_" + std::to_string(getpid()));
    std::optional<TestGame> engine{options(folder)};
};

TEST_F(AppDataProcessorTest, bringsBackFilesAndSettingsOfEachKind) {
    Files::replace(folder / "ud.json", "old");
    Prefs::setText("InstallDate", "1700000000000");
    Prefs::setInt("BombTutorial", 1);
    Prefs::setFloat("volume", 0.5f);
    Prefs::setText("bottlePost", "{\"token\": \"secret\"}");
    AppDataProcessor().save("a b");
    EXPECT_EQ(AppDataProcessor().getSavesList(), std::vector<std::string>{"a b"});

    std::string device = DeviceIDHelper::get();
    Files::replace(folder / "ud.json", "new");
    Prefs::setText("InstallDate", "1");
    Prefs::setFloat("volume", 1);
    // Set after the save, so loading must remove it again and not just write over what it knows.
    Prefs::setInt("ComboTutorial", 1);
    EXPECT_FALSE(AppDataProcessor().load("c"));
    // A load that finds no save leaves the device ID as it was.
    EXPECT_EQ(DeviceIDHelper::get(), device);
    EXPECT_TRUE(AppDataProcessor().load("a b"));
    EXPECT_EQ(Files::read(folder / "ud.json"), "old");
    EXPECT_EQ(Prefs::getText("InstallDate"), "1700000000000");
    EXPECT_EQ(Prefs::getInt("BombTutorial"), 1);
    EXPECT_EQ(Prefs::getFloat("volume"), 0.5f);
    EXPECT_FALSE(Prefs::has("ComboTutorial"));
    EXPECT_FALSE(Prefs::has("bottlePost")) << "who is restored is logged out";
    EXPECT_NE(DeviceIDHelper::get(), device);
}

TEST_F(AppDataProcessorTest, aFileWithoutKindsChangesOnlyWhatItNames) {
    Prefs::setInt("ComboTutorial", 1);
    // All values are texts here. "2" becomes the number 2, "one" isn't a number and is left out,
    // and so is a name the game doesn't know.
    Files::replace(folder / "saves/old/playerPrefs.json",
                   R"([ ["BombTutorial", "one"], ["lastQuestScene", "2"], ["strange", "3"] ])");
    EXPECT_TRUE(AppDataProcessor().load("old"));
    EXPECT_EQ(Prefs::getInt("lastQuestScene"), 2);
    // Unlike a full save, this file leaves a setting it doesn't name alone.
    EXPECT_EQ(Prefs::getInt("ComboTutorial"), 1);
    EXPECT_FALSE(Prefs::has("BombTutorial"));
    EXPECT_FALSE(Prefs::has("strange"));
}

TEST_F(AppDataProcessorTest, takesPlainNamesOnly) {
    for (const char* name : {"", ".", "..", "../x", "a/b", "a\\b", "a\nb"}) {
        // Saving throws on such a name, while loading only says no.
        EXPECT_THROW(AppDataProcessor().save(name), Error) << name;
        EXPECT_FALSE(AppDataProcessor().load(name)) << name;
    }
}

}
