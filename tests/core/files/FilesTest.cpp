/*
 * Checks reading, writing, moving and deleting of the player's files, above all while writes are
 * still waiting for a worker. Shipped files sit in the bundle, which refuses changes; the player's
 * own are in the sandbox and start as copies of shipped ones. FileWriter has to make waiting
 * writes look finished to whoever reads, moves or deletes meanwhile. Path helpers and the toast
 * after a failed copy are tested too.
 */
#include "engine/base/Files.h"
#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/ports/Toast.h"
#include "core/spare/PathTools.h"
#include "engine/base/Workers.h"
#include "engine/device/Device.h"
#include "tests/support/TestGame.h"

#include <future>
#include <gtest/gtest.h>

namespace game {

using Storage = FileUtils::StorageType;

class PlayerFiles : public testing::Test {
protected:
    PlayerFiles() {
        // The bundle is put inside the data folder, so that the tests can fill it with files of
        // their own.
        Device::facts().shippedFolder = Device::dataFolder() / "shipped";
        Files::replace(Device::shippedFolder() / "gems.txt", "shipped");
    }
    std::optional<std::string> read(const FileUtils::FileUtilsOpArgs& args) {
        // Stays if the callback never comes, which keeps that apart from the nullopt of a missing
        // file.
        std::optional<std::string> contents = "no answer";
        FileUtils::readFile(args, [&](const std::optional<std::string>& read) { contents = read; });
        engine.frames(2);
        return contents;
    }
    TestGame engine;
};

TEST_F(PlayerFiles, beginAsTheShippedOnes) {
    // Reading my.txt before it exists gives the contents of gems.txt and leaves a copy in the
    // sandbox, as the next line shows.
    EXPECT_EQ(read({Storage::sandbox, "gems.txt", "my.txt"}), "shipped");
    EXPECT_TRUE(FileUtils::exist("my.txt", Storage::sandbox));
    std::optional<bool> written;
    FileUtils::writeInFile(
        {Storage::sandbox, "gems.txt", "my.txt"}, [&](bool ok) { written = ok; }, "mine");
    engine.frames(1);
    EXPECT_EQ(written, true);
    EXPECT_EQ(read({Storage::sandbox, "gems.txt", "my.txt"}), "mine");
    EXPECT_EQ(read({Storage::bundle, "gems.txt"}), "shipped");
    EXPECT_EQ(read({Storage::bundle, "missing"}), std::nullopt);

    FileUtils::writeInFile(
        {Storage::bundle, "gems.txt"}, [&](bool ok) { written = ok; }, "spoilt");
    // No frame has run since the call, so the refusal is reported at once. `written` was true
    // before, so the callback must have come.
    EXPECT_EQ(written, false);
    EXPECT_FALSE(FileUtils::deleteFile("gems.txt", Storage::bundle));
    EXPECT_TRUE(FileUtils::deleteFile("my.txt", Storage::sandbox));
    EXPECT_FALSE(FileUtils::deleteFile("my.txt", Storage::sandbox));
}

TEST_F(PlayerFiles, areChangedAsIfNothingWaitedToBeWritten) {
    Workers::start(1);
    std::promise<void> gate; // until then nothing is written
    // Occupies the single worker, so the four writes below stay queued until the gate opens.
    Workers::run([&] { gate.get_future().wait(); });
    auto path = [](const char* name) { return FileUtils::getSandBoxPathToFile(name); };
    std::map<std::string, std::error_code> results;
    for (std::string name : {"deleted", "moved", "copied", "replaced"})
        FileWriter::write(path(name.c_str()), name,
                          [&results, name](std::error_code error) { results[name] = error; });

    // Nothing is on the disk yet; a waiting write already counts as an existing file.
    EXPECT_TRUE(FileUtils::exist("deleted", Storage::sandbox));
    EXPECT_TRUE(FileUtils::deleteFile("deleted", Storage::sandbox));
    FileUtils::safeMove(path("moved"), path("moved here"));
    FileUtils::safeCopy(path("copied").parent_path(), path("backup/x").parent_path(), "copied");
    FileUtils::writeAllText(path("replaced"), "anew");
    gate.set_value();
    while (results.size() < 4) engine.frames(1);

    EXPECT_EQ(results["deleted"], std::errc::operation_canceled);
    // An error_code is false when there was no error.
    EXPECT_FALSE(results["copied"] || results["replaced"]);
    EXPECT_FALSE(Files::read(path("deleted")));
    EXPECT_FALSE(Files::read(path("moved")));
    EXPECT_EQ(Files::read(path("moved here")), "moved");
    EXPECT_EQ(Files::read(path("backup/copied")), "copied");
    EXPECT_EQ(Files::read(path("replaced")), "anew");
    // "replaced" is a file by now, so it can't serve as a folder.
    EXPECT_THROW(FileUtils::writeAllText(path("replaced") / "x", "no folder"), Error);
}

TEST(Paths, areTakenApartAndPutTogether) {
    EXPECT_EQ(FileUtils::pathCombine(), "");
    EXPECT_EQ(FileUtils::pathCombine("a", "b", "c"), "a/b/c");
    // A part that begins with a slash drops what stands before it.
    EXPECT_EQ(FileUtils::pathCombine("a", "/b", "c"), "/b/c");
    // Prefixes are compared by whole parts, with either kind of slash between them; a leading
    // slash isn't kept, as the next case shows.
    EXPECT_EQ(PathTools::longestCommonPrefix("a/b/c", "a\\b/d"), "a/b");
    EXPECT_EQ(PathTools::longestCommonPrefix("/a/b", "/a/c"), "a");
    EXPECT_EQ(PathTools::longestCommonPrefix("x/y", "z/y"), "");
    // On Linux this link leads to the running program, a file that is sure to exist.
    std::filesystem::path own = std::filesystem::canonical("/proc/self/exe");
    EXPECT_EQ(FileUtils::getExactPathName(own), own);
    EXPECT_EQ(FileUtils::getExactPathName("/no/such file"), "/no/such file");
}

TEST_F(PlayerFiles, aFailedCopyIsShownToThePlayer) {
    // Takes away earlier messages, so that the count below is that of the failed copy.
    Toast::takeNews();
    EXPECT_FALSE(
        FileUtils::copyFileFromBundleToSandBoxSync("/missing", FileUtils::getSandBoxPathToFile("x")));
    engine.frames(1);
    EXPECT_EQ(Toast::takeNews().newLogs.size(), 1u);
}

// With workers that run while the main thread goes on.
TEST(FileWriter, writesTheNewestTextBeforeTheProgramEnds) {
    std::string folder = testing::TempDir() + "writer-test/";
    std::filesystem::remove_all(folder);
    {
        TestGame engine;
        Workers::start(3);
        for (int i = 0; i <= 200; ++i) {
            FileWriter::write(folder + "a", "a" + std::to_string(i));
            FileWriter::write(folder + "b", "b" + std::to_string(i));
            // Must give the newest text whether or not a worker has written it already.
            EXPECT_EQ(FileWriter::read(folder + "a"), "a" + std::to_string(i));
        }
        FileWriter::write(folder + "wiped", "progress");
        // A write that is waiting or under way mustn't bring the file back after this.
        FileWriter::deleteFile(folder + "wiped");
    }
    // The engine is gone here, so its end must have waited for the writes. The last round was 200,
    // and no older text may have overtaken it.
    EXPECT_EQ(Files::read(folder + "a"), "a200");
    EXPECT_EQ(Files::read(folder + "b"), "b200");
    EXPECT_FALSE(Files::read(folder + "wiped"));
    std::filesystem::remove_all(folder);
}

}
