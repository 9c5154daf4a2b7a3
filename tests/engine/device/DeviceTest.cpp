#include "engine/device/Device.h"
#include "engine/base/Files.h"
#include "engine/device/Prefs.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

TEST(Prefs, surviveARestart) {
    Options options = Options::test();
    options.data = testing::TempDir() + "prefs-test";
    std::filesystem::remove_all(options.data);
    {
        TestEngine engine(options);
        Prefs::setInt("level", 12);
        Prefs::setFloat("volume", 0.1f);
        Prefs::setText("a key\twith\\all", "two\nlines\t\\n");
        Prefs::setInt("gone", 1);
        Prefs::remove("gone");
        Prefs::save();
        engine.step(0.1);
        EXPECT_TRUE(Files::read(options.data + "/prefs"));
    }
    TestEngine engine(options);
    EXPECT_EQ(Prefs::getInt("level"), 12);
    EXPECT_EQ(Prefs::getFloat("volume"), 0.1f);
    EXPECT_EQ(Prefs::getText("a key\twith\\all"), "two\nlines\t\\n");
    EXPECT_FALSE(Prefs::has("gone"));
    EXPECT_EQ(Prefs::getText("level", "another kind"), "another kind");
    EXPECT_EQ(Prefs::kind("volume"), Prefs::Kind::Number);
    std::filesystem::remove_all(options.data);
}

TEST(Device, leavesNothingOfATemporaryPlayer) {
    std::filesystem::path folder;
    {
        TestEngine engine;
        folder = Device::dataFolder();
        EXPECT_FALSE(Files::replace(folder / "deep/progress", "all"));
        EXPECT_EQ(Files::read(folder / "deep/progress"), "all");
        EXPECT_TRUE(Device::diskSpace());
        auto start = Device::utcNow();
        engine.seconds(2);
        EXPECT_EQ(Device::utcNow() - start, std::chrono::seconds(2));
        EXPECT_FALSE(Device::online());
    }
    EXPECT_FALSE(std::filesystem::exists(folder));
}

TEST(Device, knowsTheTimeZoneInWhichItIsTakenUpAgain) {
    using std::chrono::hours;
    TestEngine engine;
    hours zone(1);
    Device::facts().zone = [&](UtcTime) { return zone; };
    Device::facts().utcOffset = hours(0);
    engine.pause();
    engine.resume(60);
    EXPECT_EQ(Device::utcOffset(), hours(1));
    Device::facts().utcOffset += hours(3); // somebody has chosen another time of day
    engine.pause();
    zone = hours(8);
    engine.resume(10 * 3600);
    EXPECT_EQ(Device::utcOffset(), hours(8 + 3));
}

TEST(Files, keepTheOldTextWhenTheNewOneFails) {
    std::string folder = testing::TempDir() + "files-test";
    std::filesystem::remove_all(folder);
    ASSERT_FALSE(Files::replace(folder + "/save", "old"));
    std::filesystem::create_directory(folder + "/save.new"); // stands in the way
    EXPECT_TRUE(Files::replace(folder + "/save", "new"));
    EXPECT_EQ(Files::read(folder + "/save"), "old");
    std::error_code error;
    EXPECT_FALSE(Files::read(folder + "/missing", &error));
    EXPECT_EQ(error, std::errc::no_such_file_or_directory);
    std::filesystem::remove_all(folder);
}

}
