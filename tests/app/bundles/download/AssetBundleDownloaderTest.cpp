/*
 * Runs the downloader against a server inside the process and checks what reaches the device when
 * answers are cut or wrong, the disk is full or the game is killed. Requests end in answer(),
 * which notes the Range header in ranges and lets the next entry of faults spoil the answer. The
 * player's folder outlives the game, so a further start() goes on with what the last one left
 * there. Nothing is fetched until a test lets game time pass, which leaves room to set things up
 * after start().
 */
#include "app/bundles/download/AssetBundleDownloader.h"
#include "app/bundles/CommonAssetBundleManager.h"
#include "app/bundles/download/ZQAssetBundleDownloadPauser.h"
#include "core/ports/Toast.h"
#include "core/settings/CustomBuildSettings.h"
#include "data/profile/UserProfileController.h"
#include "engine/assets/FileAsset.h"
#include "engine/base/Files.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/device/sdk/Sdk.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/PackedContent.h"
#include "tests/support/TestGame.h"

#include <sys/wait.h>
#include <unistd.h>

namespace game {

namespace {

// Text that no compression makes much shorter.
std::string noise(size_t size, uint64_t seed) {
    Random random(seed);
    std::string text(size, ' ');
    for (char& letter : text) letter = char(random.range(32, 127));
    return text;
}

// A bundle and a package of two come later. A server gives them out, and does to each answer what the test wants.
class AssetBundleDownloaderTest : public testing::Test {
protected:
    // Large enough that a cut at some share of the file is well apart from its beginning. It
    // stands above the content, which packs it, and the content above the options for the same
    // reason.
    const std::string tale = noise(300'000, 1);
    PackedContent content{
        {"project.yaml", "scenes: []\nlater:\n"
                         "  - {bundleName: tales}\n"
                         "  - {bundleName: songs, packedBundles: [sea, land], softDownloadAt: 5, "
                         "hardDownloadAt: 7}\n"},
        {"bundles/tales/tale.txt", tale},
        {"bundles/sea/song.txt", "La la la"},
        {"bundles/land/song.txt", "Tra la la"},
    };
    Options options = [this] {
        Options options = content.pack();
        // The player's data lies beside the packed content and not in a folder of the game's own,
        // so it is still there after game.reset().
        options.data = content.folder / "player";
        return options;
    }();
    std::optional<TestGame> game;

    using Fault = std::function<void(WebAnswer&)>;
    std::deque<Fault> faults; // of the next answers
    // One entry for each request, in order; an empty one asked for the whole file.
    std::vector<std::string> ranges;

    // A game that is still there is ended and replaced, so an instance taken from the former one
    // must not be used any more.
    Ref<AssetBundleDownloader> start() {
        game.emplace(options);
        CustomBuildSettings::instance()->releaseServers.bundleServers = {
            {AssetBundleServer::Cloudflare, "http://one"}, {AssetBundleServer::Amazon, "http://two"}};
        Web::answer([this](const WebRequest& request) { return answer(request); });
        return AssetBundleDownloader::instance();
    }
    WebAnswer answer(const WebRequest& request) {
        // Only the last part of the address counts, so both servers give out the same files.
        auto path = content.packed / "online" / request.url().substr(request.url().rfind('/') + 1);
        std::string file = *Files::read(path), range = request.sentHeader("Range");
        ranges.push_back(range);
        // The six characters of "bytes=" are skipped, and the number ends at the dash. For
        // "bytes=600-" and a file of 1000 bytes the answer is 206 with 400 bytes and the part
        // named as 600-999/1000.
        size_t from = range.empty() ? 0 : std::stoul(range.substr(6));
        WebAnswer answer{.status = range.empty() ? 200 : 206, .body = file.substr(from)};
        std::string size = std::to_string(file.size());
        // The length is written down before a fault is applied. A body cut afterwards is therefore
        // shorter than announced, as when a connection breaks.
        answer.headers = {{"Content-Length", std::to_string(answer.body.size())}};
        if (!range.empty())
            answer.headers.emplace_back("Content-Range", "bytes " + std::to_string(from) + "-" +
                                                             std::to_string(file.size() - 1) + "/" + size);
        // A fault is used up by one answer; when none is left, the server answers properly.
        if (!faults.empty()) {
            faults.front()(answer);
            faults.pop_front();
        }
        return answer;
    }
    static std::string read(const std::string& bundle, const std::string& path) {
        auto file = CommonAssetBundleManager::instance()->loadAssetFromBundle<FileAsset>({"", path, bundle});
        return file ? file->text() : "nothing";
    }
    static std::vector<std::string> filesOnDevice() {
        std::vector<std::string> names;
        for (auto& file :
             std::filesystem::directory_iterator(AssetBundleLocalStorage::persistentBundleFolder()))
            names.push_back(file.path().filename().string());
        return names;
    }
    // The share is one of this answer's body, not of the whole file, which matters when the answer
    // is itself only a rest.
    static Fault cutAt(double share) {
        return [=](WebAnswer& answer) { answer.body.resize(size_t(double(answer.body.size()) * share)); };
    }
};

}

TEST_F(AssetBundleDownloaderTest, whatComesLaterServesOnceItIsThereAndOlderVersionsGo) {
    // The name begins like that of the tales bundle, so it counts as a former version of it and
    // has to be gone in the end.
    auto old = content.folder / "player/bundles/tales_of_long_ago";
    Files::replace(old, "an older version");
    auto downloader = start();
    // The tales are one operation and the package of songs is the other, though it holds two
    // bundles.
    EXPECT_EQ(downloader->numOperationsUpTo("songs"), 2);
    EXPECT_EQ(read("tales", "tale"), "nothing");
    game->seconds(2);
    EXPECT_TRUE(read("tales", "tale") == tale);
    EXPECT_EQ(read("sea", "song"), "La la la");
    EXPECT_EQ(downloader->numOperationsUpTo("songs"), 0);
    EXPECT_EQ(ranges.size(), 2u);
    EXPECT_EQ(read("land", "song"), "Tra la la");
    // The tales, sea and land remain; neither the old version nor the package itself may be left
    // over.
    EXPECT_EQ(filesOnDevice().size(), 3u);
    game.reset();

    start();
    game->seconds(1);
    EXPECT_EQ(ranges.size(), 2u) << "all of it is here already";
}

TEST_F(AssetBundleDownloaderTest, aCutDownloadGoesOnWhereItStoppedAlsoAfterANewStart) {
    faults = {cutAt(0.6), cutAt(0.5)};
    start();
    game->seconds(0.5);
    game.reset();
    start();
    game->seconds(5);
    EXPECT_TRUE(read("tales", "tale") == tale);
    ASSERT_EQ(ranges.size(), 4u);
    auto size = double(BundlesSources::instance()->descr("tales").length);
    auto startOf = [&](size_t request) { return std::stod(ranges[request].substr(6)) / size; };
    // The first answer ends at 0.6 of the file. The second brings half of the remaining 0.4, so
    // the third request begins at 0.6 + 0.2 = 0.8. The fourth one is for the songs.
    EXPECT_NEAR(startOf(1), 0.6, 0.01);
    EXPECT_NEAR(startOf(2), 0.8, 0.01);
}

TEST_F(AssetBundleDownloaderTest, aPartGoesOnAsTheBundleThatItIsOf) {
    faults = {cutAt(0.6)};
    auto downloader = start();
    game->seconds(0.5);
    // The tales are left cut at 0.6 while the songs move to the front. The part on the device must
    // not be taken for a beginning of the songs.
    std::ranges::reverse(downloader->downloadOrder->toDownload);
    downloader->restart();
    game->seconds(5);
    ASSERT_EQ(ranges.size(), 3u);
    EXPECT_EQ(ranges[1], "") << "the songs begin at their beginning";
    EXPECT_EQ(read("sea", "song"), "La la la");
    EXPECT_TRUE(read("tales", "tale") == tale);
}

TEST_F(AssetBundleDownloaderTest, theLogInPageOfAHotelsNetworkCostsNothingOfADownload) {
    auto page = [](WebAnswer& answer) {
        // The page is sound in itself: its ten letters match the announced length. The downloader
        // has to see that it isn't the rest it asked for, and keep the part that it has.
        answer = {.status = 200, .body = "Your room?", .headers = {{"Content-Length", "10"}}};
    };
    faults = {cutAt(0.6), page};
    start();
    game->seconds(5);
    EXPECT_TRUE(read("tales", "tale") == tale);
    ASSERT_GE(ranges.size(), 3u);
    EXPECT_EQ(ranges[2], ranges[1]) << "it goes on where it was";
    EXPECT_NE(ranges[2], "");
}

TEST_F(AssetBundleDownloaderTest, aWrongFileIsThrownAwayUnopenedAndFetchedAnew) {
    auto header = [](const char* name, const char* value) {
        return [=](WebAnswer& answer) {
            // Only a header that is already there changes. Content-Range comes with a partial
            // answer alone, which is why its case starts with a cut.
            for (auto& [key, old] : answer.headers)
                if (key == name) old = value;
        };
    };
    // In the first case the length stays right, so the contents themselves have to be checked.
    // Cases that begin with a cut spoil the request for the rest.
    std::pair<const char*, std::deque<Fault>> cases[] = {
        {"another byte", {[](WebAnswer& answer) { ++answer.body[1000]; }}},
        {"too long", {[](WebAnswer& answer) { answer.body += "and more"; }}},
        {"another length", {header("Content-Length", "7")}},
        {"another part", {cutAt(0.5), header("Content-Range", "bytes 0-9/10")}},
        {"the rest of another file", {cutAt(0.5), [](WebAnswer& answer) { ++answer.body[9]; }}},
        {"no such part", {cutAt(0.5), [](WebAnswer& answer) { answer = {.status = 416}; }}},
        {"not found, then all in place of the rest", {[](WebAnswer& answer) { answer = {.status = 404}; }}},
    };
    for (auto& [name, answers] : cases) {
        std::filesystem::remove_all(content.folder / "player");
        faults = answers;
        ranges.clear();
        start();
        // Time runs until the last fault is used up, with a limit so that a downloader which stops
        // asking can't hang the test. Ten more frames let it deal with that answer, and then no
        // bundle may be there yet.
        for (int i = 0; i < 1000 && !faults.empty(); ++i) game->frames(1);
        game->frames(10);
        EXPECT_FALSE(CommonAssetBundleManager::instance()->existsDownloadedBundle("tales")) << name;
        game->seconds(10);
        EXPECT_TRUE(read("tales", "tale") == tale) << name;
        // This is the first request after the faults, number two for a case with two of them. It
        // has to ask for the whole file, so nothing of the spoiled download was kept.
        EXPECT_EQ(ranges[answers.size()], "") << name;
        game.reset();
    }
}

TEST_F(AssetBundleDownloaderTest, aBundleThatWasDamagedOnTheDiskComesAnew) {
    start();
    game->seconds(2);
    game.reset();
    ranges.clear();
    for (auto& file : std::filesystem::directory_iterator(content.folder / "player/bundles")) {
        std::string bytes = *Files::read(file);
        // One bit in the middle changes and the size stays, so the size alone can't give the
        // damage away.
        bytes[bytes.size() / 2] ^= 1;
        if (file.path().filename().string().starts_with("tales")) Files::replace(file, bytes);
    }
    start();
    game->seconds(1);
    EXPECT_EQ(read("tales", "tale"), "nothing");
    game->seconds(5);
    // Only the tales are fetched again; the parts of the songs are untouched and stay.
    EXPECT_EQ(ranges.size(), 1u);
    CommonAssetBundleManager::instance()->processSwapOperations(); // as at a change of scene
    EXPECT_TRUE(read("tales", "tale") == tale);
}

TEST_F(AssetBundleDownloaderTest, aNewPlayerWinsSomeLevelsFirstUnlessABundleIsNeededNow) {
    auto downloader = start();
    downloader->node()->add<ZQAssetBundleDownloadPauser>();
    auto profile = ComponentProvider::registerInSingleScope<UserProfileController>();
    profile->init();
    game->seconds(3);
    EXPECT_TRUE(ranges.empty());
    // Two won levels are enough for the tales, which name no level, but not for the songs with
    // their softDownloadAt of 5.
    profile->userProfile()->setMaximalWonLevel(2);
    game->seconds(3);
    EXPECT_EQ(ranges.size(), 1u) << "songs come from level 5 on";
    EXPECT_EQ(AssetBundleDownloadOrder::instance()->getBundleForHardLoadingOnLevel(6), "");
    EXPECT_EQ(AssetBundleDownloadOrder::instance()->getBundleForHardLoadingOnLevel(7), "songs");
    // A bundle that is needed now doesn't wait for the level that it would otherwise come from.
    downloader->forceDownload("songs");
    game->seconds(3);
    EXPECT_EQ(read("sea", "song"), "La la la");
}

namespace {

// A store that delivers one pack, in which the files of the server lie behind each other.
class PackStore : public AssetPacksSdk {
public:
    // The pack is written beside the folder that is read and not into it. The text in front takes
    // 16 bytes, so no file lies at offset 0 and a reader that ignores the offset gets the wrong
    // bytes.
    explicit PackStore(std::filesystem::path online) : pack_(online.parent_path() / "pack") {
        std::string all = "what comes first";
        for (auto& file : std::filesystem::directory_iterator(online)) {
            places_[file.path().filename().string()] = all.size();
            all += *Files::read(file.path());
        }
        Files::replace(pack_, all);
    }
    void fetch(const std::string& pack) override { isKnown_ = pack == "first_days"; }
    void askForConsent() override { hasConsent_ = true; }
    // Failed until the right pack has been asked for, then waiting for consent, and available once
    // that is given; the downloader has to take both steps itself.
    State state(const std::string&) const override {
        if (!isKnown_) return State::Failed;
        return hasConsent_ ? State::Available : State::WaitsForConsent;
    }
    std::optional<Place> find(const std::string&, const std::string& file) const override {
        // The files are listed under longer names that begin with the bundle's name and an
        // underscore. The first key not below "tales_" is therefore the one for the tales,
        // provided that the pack has it.
        auto found = places_.lower_bound(file + "_");
        return Place{pack_, found->second};
    }

private:
    const std::filesystem::path pack_;
    std::map<std::string, uint64_t> places_;
    bool isKnown_ = false, hasConsent_ = false;
};

}

TEST_F(AssetBundleDownloaderTest, theStoreMayDeliverBundlesInPlaceOfAServer) {
    start();
    Sdk::set(std::make_unique<PackStore>(content.packed / "online"));
    // This has to happen before any time passes, or the first request would already have gone to
    // the server.
    for (auto& info : AssetBundleDownloadOrder::instance()->toDownload) info.assetPack = "first_days";
    game->seconds(2);
    EXPECT_TRUE(read("tales", "tale") == tale);
    EXPECT_EQ(read("sea", "song"), "La la la");
    EXPECT_TRUE(ranges.empty());
    // The store is set outside the game, so a plain one takes its place for the tests that follow.
    Sdk::set(std::make_unique<AssetPacksSdk>());
}

TEST_F(AssetBundleDownloaderTest, aFullDiskIsToldOnceAndTheRestFetchedWhenThereIsRoom) {
    start();
    auto folder = AssetBundleLocalStorage::persistentBundleFolder();
    FaultyDisk::watch(folder);
    FaultyDisk::callsLeft = 4;
    FaultyDisk::then = FaultyDisk::Fault::Full;
    // Takes away earlier messages, so that only those of the full disk are counted.
    Toast::takeNews();
    game->seconds(100);
    // It has tried again and again in this time, yet told the player once.
    EXPECT_GT(ranges.size(), 2u);
    EXPECT_EQ(Toast::takeNews().newLogs.size(), 1u);
    FaultyDisk::then = FaultyDisk::Fault::None;
    game->seconds(70);
    FaultyDisk::watch({});
    EXPECT_TRUE(read("tales", "tale") == tale);
}

// Download, check, unpacking and renaming, ended at any of their steps.
TEST_F(AssetBundleDownloaderTest, aKilledGameLeavesNoBundleOrAWholeOne) {
    int whole = 0;
    for (int run = 0; run < 200; ++run) {
        // Every third run begins with an empty device; the two after it go on with whatever the
        // killed game has left.
        if (run % 3 == 0) std::filesystem::remove_all(content.folder / "player");
        // The child plays and is ended by the disk at the chosen call, while the parent waits and
        // then looks at the files. No game is alive in the parent when it forks.
        if (pid_t child = fork()) {
            waitpid(child, nullptr, 0);
        } else {
            start();
            faults = {cutAt(0.3), cutAt(0.5)};
            FaultyDisk::watch(AssetBundleLocalStorage::persistentBundleFolder());
            // As 7 and 29 share no factor, 29 runs in a row hit each number from 0 to 28 once: 0,
            // 7, 14, 21, 28, 6 and so on.
            FaultyDisk::callsLeft = run * 7 % 29;
            FaultyDisk::then = run % 2 ? FaultyDisk::Fault::Kill : FaultyDisk::Fault::PowerCut;
            game->seconds(4);
            // Ends the child without destructors, which would remove the folder that the parent
            // still needs, and without going on with the other tests.
            _exit(0);
        }
        game.emplace(options);
        if (CommonAssetBundleManager::instance()->existsDownloadedBundle("tales")) {
            ASSERT_TRUE(read("tales", "tale") == tale) << "run " << run;
            ++whole;
        }
        for (std::string bundle : {"sea", "land"}) {
            bool exists = CommonAssetBundleManager::instance()->existsDownloadedBundle(bundle);
            ASSERT_TRUE(!exists || read(bundle, "song") != "nothing") << bundle << " in run " << run;
        }
        game.reset();
    }
    // Were nearly all runs whole or nearly none, the kills would come too late or too early to try
    // the steps in between.
    EXPECT_GT(whole, 20);
    EXPECT_LT(whole, 180);
}

}
