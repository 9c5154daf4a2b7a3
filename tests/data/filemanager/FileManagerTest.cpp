/*
 * Runs the file providers against a data folder and an answering function in place of the server.
 * A provider copies a shipped file or downloads a newer one, and reports by its status and an
 * event when the file is ready. Versions decide whether an existing copy is renewed, so several
 * tests start a provider repeatedly on the same files. The last test looks up files by name
 * through FileManager.
 */
#include "data/spare/FileManager.h"
#include "data/spare/SimpleBundleFileProvider.h"
#include "data/spare/SimpleSandboxFileProvider.h"
#include "data/spare/WebFileProvider.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/libs/Web.h"
#include "net/CommonUpdateFileApi.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

class FileManagerTest : public testing::Test {
protected:
    void SetUp() override {
        Device::facts().shippedFolder = Device::dataFolder() / "shipped";
        Files::replace(Device::shippedFolder() / "a.txt", "shipped");
    }
    // Until the provider has done all that it does at first.
    template<class Provider, class... Args> std::shared_ptr<Provider> start(Args... args) {
        // The listener is added before init(), so that no change of status is missed. `events` is
        // set back for each start and counts that one alone.
        auto provider = std::make_shared<Provider>(args...);
        provider->currentFileStatusChanged.add([this] { events++; });
        events = 0;
        provider->init();
        game.frames(12);
        return provider;
    }
    std::string contents() { return Files::read(Device::dataFolder() / "b.txt").value_or("none"); }

    TestGame game;
    std::shared_ptr<IUpdateFileApi> server = std::make_shared<CommonUpdateFileApi>("http://game");
    int events = 0;
};

TEST_F(FileManagerTest, aCopyIsRenewedByVersion) {
    using Provider = BundleToSandboxFileProvider;
    EXPECT_EQ(start<Provider>("a.txt", "b.txt", 1)->currentFileStatus(), FileStatus::Available);
    EXPECT_EQ(events, 1);
    Files::replace(Device::shippedFolder() / "a.txt", "newer");
    start<Provider>("a.txt", "b.txt", 1);
    // The shipped text has changed, but version 1 is already copied, so the old copy stays.
    // Version 2 in the next start renews it.
    EXPECT_EQ(contents(), "shipped");
    start<Provider>("a.txt", "b.txt", 2);
    EXPECT_EQ(contents(), "newer");
    EXPECT_EQ(events, 0) << "it was there all the time";
    EXPECT_EQ(start<Provider>("missing.txt", "c.txt", 1)->currentFileStatus(), FileStatus::NotAvailable);
    // A missing source also ends in one event, so whoever waits for the file hears of the failure.
    EXPECT_EQ(events, 1);
}

TEST_F(FileManagerTest, aLargeOneComesWhole) {
    std::string levels(3'000'000, 'x');
    Web::answer([&](const WebRequest& request) {
        // The provider first asks for the description next to the file's name, then for the
        // address given in it.
        bool isMeta = request.url() == "http://game/b.meta";
        return WebAnswer{.body = isMeta ? R"({"fileVersion": 5, "fileUrl": "http://host/five"})" : levels};
    });
    start<WebFileProvider>("a.txt", "b.txt", 1, server);
    // All three million bytes must have arrived within the frames that start() turns.
    EXPECT_EQ(contents().size(), levels.size());
}

TEST_F(FileManagerTest, theServerMayHaveANewerOne) {
    std::string meta = R"({"fileVersion": 5, "fileUrl": "http://host/five"})";
    int downloads = 0;
    Web::answer([&](const WebRequest& request) {
        if (request.url() == "http://game/b.meta") return WebAnswer{.body = meta};
        downloads++;
        return WebAnswer{.body = "five"};
    });
    auto provider = start<WebFileProvider>("a.txt", "b.txt", 1, server);
    // The server's version 5 beats version 1 of the shipped file.
    EXPECT_EQ(contents(), "five");
    start<WebFileProvider>("a.txt", "b.txt", 1, server);
    // The version of the download was kept, so the second start asks for the description alone.
    EXPECT_EQ(downloads, 1) << "it is the newest already";
    // An empty answer, broken JSON and a newer version without an address. None may cost the
    // player the copy that is already there.
    for (const char* bad : {"", "[", R"({"fileVersion": 9})"}) {
        meta = bad;
        EXPECT_EQ(start<WebFileProvider>("a.txt", "b.txt", 1, server)->currentFileStatus(),
                  FileStatus::Available);
    }
    EXPECT_EQ(contents(), "five");
}

TEST_F(FileManagerTest, knowsItsFilesByName) {
    auto manager = std::make_shared<FileManager>();
    auto copy = std::make_shared<BundleToSandboxFileProvider>("a.txt", "b.txt", 1);
    manager->init({copy, std::make_shared<SimpleBundleFileProvider>("a.txt"),
                   std::make_shared<SimpleSandboxFileProvider>("own.txt")});
    std::vector<std::string> heard;
    manager->currentFileStatusChanged.add([&](const std::string& name) { heard.push_back(name); });
    // Known to the manager by the name of the copy, and still loading as its init() comes below.
    EXPECT_EQ(manager->getCurrentFileStatus("b.txt"), FileStatus::Loading);
    copy->init();
    game.frames(3);
    // "b.txt" is the copy's target; its source, "a.txt", isn't announced.
    EXPECT_EQ(heard, (std::vector<std::string>{"b.txt"}));
    EXPECT_EQ(manager->getCurrentFileStatus("a.txt"), FileStatus::Available);
    EXPECT_TRUE(std::filesystem::exists(Device::dataFolder() / "own.txt"));
    EXPECT_EQ(manager->getCurrentFileStatus("unknown"), FileStatus::NotAvailable);
    // An unknown name gives empty values rather than an error.
    EXPECT_EQ(manager->getFileOpArgs("unknown").fileName, "");
    // The manager takes its providers once; a second init() throws.
    EXPECT_THROW(manager->init({copy}), Error);
}

}
