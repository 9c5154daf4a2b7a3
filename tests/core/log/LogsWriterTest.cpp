/*
 * Runs LogsWriter on folders of its own and reads back the files it leaves. While a writer lives,
 * what goes to DebugConsole also lands in its log.txt; its end closes the log, so the tests put it
 * in an inner block and read the files after that. A new writer first moves earlier logs up by one
 * number.
 */
#include "core/log/LogsWriter.h"

#include "core/log/DebugConsole.h"
#include "engine/base/Files.h"
#include "engine/base/PrivateTexts.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

TEST(LogsWriter, doesWithoutAFile) {
    TestGame engine;
    // No folder can be made below /dev/null, so this writer has no file, and logging must still
    // work.
    LogsWriter writer("/dev/null/logs");
    DebugConsole::log("the game goes on");
}

TEST(LogsWriter, leavesOutWhatIsPrivate) {
    TestGame engine;
    std::filesystem::path folder = testing::TempDir() + "private-logs-test";
    {
        LogsWriter writer(folder);
        // Added after the writer was made: private texts are replaced when a line is logged.
        PrivateTexts::add("phone-4711");
        DebugConsole::log("hello phone-4711");
    }
    EXPECT_NE(Files::read(folder / "log.txt")->find("hello ***"), std::string::npos);
    std::filesystem::remove_all(folder);
}

TEST(LogsWriter, keepsTheFilesOfEarlierRuns) {
    TestGame engine;
    std::filesystem::path folder = testing::TempDir() + "logs-test";
    std::filesystem::remove_all(folder);
    for (const char* name : {"log.txt", "log3.txt", "log12.txt", "logx.txt"})
        Files::replace(folder / name, name);
    {
        LogsWriter writer(folder);
        // With the last switch off the error stays off the console, yet the file must have it.
        DebugConsole::init(true, true, false);
        DebugConsole::log("Board", "hidden from the console", LogType::Error);
        DebugConsole::log("Board", "fell");
        DebugConsole::init(true, true, true);
    }
    std::set<std::string> names;
    for (auto& entry : std::filesystem::directory_iterator(folder)) names.insert(entry.path().filename());
    // log.txt became log1.txt and log3.txt became log4.txt, while log12.txt and logx.txt are gone.
    EXPECT_EQ(names, (std::set<std::string>{"log.txt", "log1.txt", "log4.txt"}));
    EXPECT_EQ(Files::read(folder / "log1.txt"), "log.txt");
    std::string text = *Files::read(folder / "log.txt");
    EXPECT_NE(text.find("[Error] hidden from the console"), text.npos) << text;
    EXPECT_NE(text.find("[Log] Board::fell"), text.npos) << text;
    EXPECT_TRUE(text.ends_with("Logging complete."));
    std::filesystem::remove_all(folder);
}

}
