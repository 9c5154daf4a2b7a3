#include "engine/base/Files.h"

#include "engine/base/FolderLock.h"
#include "tests/support/FaultyDisk.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

namespace engine {

using game::FaultyDisk;

class FilesTest : public testing::Test {
protected:
    FilesTest() { std::filesystem::create_directories(folder); }
    ~FilesTest() override { std::filesystem::remove_all(folder); }

    // In a process of its own. Gives its exit code, or nothing when it was killed.
    static std::optional<int> runApart(const std::function<int()>& code) {
        pid_t child = fork();
        if (child == 0) std::_Exit(code());
        int status = 0;
        waitpid(child, &status, 0);
        return WIFEXITED(status) ? std::optional(WEXITSTATUS(status)) : std::nullopt;
    }

    const std::filesystem::path folder = testing::TempDir() + "files-" + std::to_string(getpid());
    const std::filesystem::path file = folder / "file";
};

TEST_F(FilesTest, anEndAtAnyMomentLeavesTheOldOrTheNewText) {
    for (auto fault : {FaultyDisk::Fault::Kill, FaultyDisk::Fault::PowerCut}) {
        bool hasEnded = false;
        for (int calls = 0; !hasEnded; calls++) {
            Files::replace(file, "old");
            hasEnded = runApart([&] {
                           FaultyDisk::watch(folder);
                           FaultyDisk::callsLeft = calls;
                           FaultyDisk::then = fault;
                           Files::replace(file, "new");
                           return 0;
                       }).has_value();
            std::string text = Files::read(file).value_or("");
            EXPECT_TRUE(text == "new" || (text == "old" && !hasEnded)) << text << " after " << calls;
            ASSERT_LT(calls, 50);
        }
    }
}

TEST_F(FilesTest, whatWasReplacedIsThereAfterAPowerCut) {
    Files::replace(file, "old");
    runApart([&] {
        FaultyDisk::watch(folder);
        Files::replace(file, "new");
        FaultyDisk::cutPower();
        return 0;
    });
    EXPECT_EQ(Files::read(file), "new");
}

TEST_F(FilesTest, aFullDiskKeepsTheOldText) {
    Files::replace(file, "old");
    auto isRefused = [&] {
        FaultyDisk::watch(folder);
        FaultyDisk::then = FaultyDisk::Fault::Full;
        return int(Files::replace(file, "new") == std::errc::no_space_on_device);
    };
    EXPECT_EQ(runApart(isRefused), 1);
    EXPECT_EQ(Files::read(file), "old");
}

TEST_F(FilesTest, aFolderIsLockedAsLongAsItsProgramLives) {
    auto isTaken = [&] { return int(FolderLock(folder).isTaken()); };
    {
        FolderLock lock(folder);
        EXPECT_FALSE(lock.isTaken());
        EXPECT_EQ(runApart(isTaken), 1);
    }
    runApart([&] {
        FolderLock lock(folder);
        return lock.isTaken() ? 0 : (::kill(getpid(), SIGKILL), 0);
    });
    EXPECT_EQ(runApart(isTaken), 0) << "a killed game leaves no lock";
}

}
