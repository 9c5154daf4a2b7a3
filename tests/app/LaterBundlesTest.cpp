// What comes after the game was installed, in the game as it ships: levels of a bundle that a server gives out.
#include "app/bundles/BundlesSources.h"
#include "app/bundles/CommonAssetBundleManager.h"
#include "app/bundles/download/AssetBundleDownloader.h"
#include "app/bundles/download/DownloadingSceneController.h"
#include "core/eventbus/GameEventManager.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/assets/Pack.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "level/Events.h"
#include "models/config/BundledLevelsPack.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "models/ingame/ShippedBoards.h"
#include "tests/support/BotPlays.h"
#include "tests/support/PackedContent.h"
#include "tests/support/ServerProgram.h"
#include "tests/support/TestGame.h"
#include "ui/popups/IPopupManager.h"

#include <thread>

namespace game {

namespace {

constexpr int levelCount = 5;

// With the boards of the first levels.
std::string packOfLevels() {
    // Each entry below is JSON inside single quotes of YAML, where a quote within the text is
    // written twice: it's becomes it''s.
    std::string text = "asset: BundledLevelsPack\nversion: 1\nlevelsName: moon\n";
    auto add = [&](const std::string& field, int count, auto make) {
        text += field + ":\n";
        for (int i = 0; i < count; ++i) text += "  - '" + Text::replace(make(i), "'", "''") + "'\n";
    };
    // Ids run from 5000 to 5004. Each level names the one before it, so 5001 follows 5000, and the
    // first has -1 instead.
    auto id = [](int i) { return std::to_string(5000 + i); };
    add("seasons", 1, [](int) { return R"({"id": 50, "name": "moon"})"; });
    add("episodes", 1, [](int) { return R"({"id": 50, "name": "Moon", "season_id": 50})"; });
    add("lvls", levelCount, [&](int i) {
        return "{\"id\": " + id(i) + ", \"name\": \"" + id(i) +
               "\", \"episode_id\": 50, \"prev_level_id\": " + (i ? id(i - 1) : "-1") + "}";
    });
    add("selectors", levelCount, [&](int i) {
        return "{\"id\": " + id(i) + ", \"name\": \"" + id(i) + "\", \"level_id\": " + id(i) + "}";
    });
    auto shipped = std::filesystem::path(TestGame::withContent().content) / "shipped";
    // Shipped boards are counted from 1, so entry 0 takes board 1. It is renamed to 5000, the id
    // that its level and selector have too.
    add("inGameModels", levelCount, [&](int i) {
        auto board = ShippedBoards::read(shipped, i + 1);
        board->name = id(i);
        return InGameModelJsonStrategy::write(*board).toString();
    });
    return text;
}

// Packs a bundle of its own, moon, and offers it to the shipped game for download. The order of
// the members matters: content is packed first, then online and moon are read from the result. A
// test may set neededFromLevel before start and isThere at any time.
class LaterBundlesTest : public testing::Test {
protected:
    // Builds the game, enters moon in the download order and among the known bundles, and only
    // then loads the Preloader, so that loading already finds them. With a network no address is
    // set here; the test does that afterwards with serveFrom.
    void start(bool network) {
        Options options = TestGame::withContent();
        options.network = network;
        game.emplace(options);
        AssetBundleDownloadInfo info;
        info.bundleName = "moon";
        info.hardDownloadAt = neededFromLevel;
        AssetBundleDownloadOrder::instance()->toDownload = {info};
        BundlesSources::instance()->bundlesSources.bundles.push_back(moon);
        if (!network) {
            serveFrom("http://server");
            Web::answer([this](const WebRequest&) {
                // Runs for each request, so a change of isThere takes effect at the next one,
                // without a restart.
                std::string file = *Files::read(online / moon.serverUrlPath);
                WebAnswer answer{.body = file, .headers = {{"Content-Length", std::to_string(file.size())}}};
                return isThere ? answer : WebAnswer{.status = 0};
            });
        }
        Scenes::load("Preloader");
        game->seconds(3);
    }
    static void serveFrom(const std::string& url) {
        CustomBuildSettings::instance()->releaseServers.bundleServers = {
            {AssetBundleServer::Cloudflare, url}};
    }

    PackedContent content{{"project.yaml", "scenes: []\nlater: [{bundleName: moon}]\n"},
                          {"bundles/moon/levels.asset.yaml", packOfLevels()}};
    const std::filesystem::path online = std::filesystem::path(content.pack().content) / "online";
    // Takes hash, length and checksums from what the packing wrote, so they follow when the levels
    // above change. Index 0 will do because project.yaml names one later bundle.
    const BundleDescr moon = [this] {
        Pack pack((content.packed / "resources.pack").string());
        Data packed = pack.fields(pack.find("BundlesSources").at(0))["bundlesSources"]["bundles"][0];
        BundleDescr descr;
        descr.bundleName = packed["bundleName"].text();
        descr.hash = packed["hash"].text();
        descr.serverUrlPath = packed["serverUrlPath"].text();
        descr.length = packed["length"].whole();
        descr.crc = packed["crc"].text();
        descr.sha256 = packed["sha256"].text();
        return descr;
    }();
    std::optional<TestGame> game;
    // High enough that moon doesn't hold up the start; with 1 it is needed before the lobby.
    int neededFromLevel = 1000;
    bool isThere = false; // the server, without a network
};

}

TEST_F(LaterBundlesTest, theBotPlaysLevelsFromTheServer) {
    std::filesystem::create_directories(content.folder / "server/bundles");
    std::filesystem::copy(online / moon.serverUrlPath, content.folder / "server/bundles");
    ServerProgram server(content.folder / "server");
    start(true);
    serveFrom(server.url() + "/bundles");
    auto bundles = CommonAssetBundleManager::instance();
    AssetBundleDownloader::instance()->forceDownload("moon");
    // The server answers in real time while the frames pass game time, so a short sleep follows
    // each frame. Gives up after 10,000 rounds, which is at least 20 seconds.
    for (int i = 0; i < 10'000 && !bundles->existsDownloadedBundle("moon"); ++i) {
        game->frames(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    auto pack = bundles->loadAssetFromBundle<BundledLevelsPack>({"", "levels", "moon"});
    ASSERT_TRUE(pack);
    pack->unpackAsync();
    game->seconds(1);
    ASSERT_EQ(pack->levels().size(), size_t(levelCount));

    BotPlays bot;
    int ended = 0;
    auto events = D::i<GameEventManager>();
    // A lost level counts as well as a won one: the bot needn't win, but each level must come to
    // exactly one end.
    events->subscribe<LevelWon>({[&](const LevelWon&) { ++ended; }});
    events->subscribe<LevelLost>({[&](const LevelLost&) { ++ended; }});
    for (auto& level : pack->levels()) {
        // loadLevel can refuse, for instance while another change of scene is under way, so it is
        // asked again each second for up to a minute. The level then has 300 seconds to end.
        for (int i = 0; i < 60 && !D::i<IGameSceneLoader>()->loadLevel(level); ++i) game->seconds(1);
        int before = ended;
        for (int i = 0; i < 300 && ended == before; ++i) game->seconds(1);
        EXPECT_EQ(ended, before + 1) << level->name();
    }
}

TEST_F(LaterBundlesTest, whoNeedsABundleSeesItComeAndMayGoOnWithoutIt) {
    start(false);
    auto controller = DownloadingSceneController::instance();
    EXPECT_FALSE(controller->runBundlesDownloading({"loadersvariants"}, SceneType::Lobby)) << "it ships";
    EXPECT_TRUE(controller->runBundleDownloading("moon", SceneType::Lobby));
    game->seconds(3);
    EXPECT_EQ(Scenes::activeName(), "Downloading");
    // With no server there, these 20 seconds bring up the question about the network. The last of
    // its buttons goes on without the bundle.
    game->seconds(20);
    auto question = D::i<IPopupManager>()->activePopup();
    ASSERT_TRUE(question);
    EXPECT_EQ(question->node()->at("Panel/Message")->get<Label>()->text, Localization::get("network_error"));
    question->node()
        ->at("Panel/Answers")
        ->child(question->node()->at("Panel/Answers")->childCount() - 1)
        ->get<Button>()
        ->onClick.raise();
    game->seconds(3);
    EXPECT_EQ(Scenes::activeName(), "Lobby");

    EXPECT_TRUE(controller->runBundleDownloading("moon", SceneType::Lobby));
    game->seconds(25);
    EXPECT_TRUE(D::i<IPopupManager>()->activePopup());
    // The server comes back while the question is still open. Nobody answers it: the popup goes by
    // itself, the download ends in the lobby, and a further request for moon returns false.
    isThere = true;
    game->seconds(5);
    EXPECT_FALSE(D::i<IPopupManager>()->activePopup()) << "bytes come in again";
    EXPECT_EQ(Scenes::activeName(), "Lobby");
    EXPECT_FALSE(controller->runBundleDownloading("moon", SceneType::Lobby));
}

TEST_F(LaterBundlesTest, whatThePlayersLevelNeedsComesBeforeTheLobby) {
    // Set before start, which copies it into the download order. isThere is still false then, so
    // start ends in the Downloading scene.
    neededFromLevel = 1;
    start(false);
    EXPECT_EQ(Scenes::activeName(), "Downloading");
    isThere = true;
    game->seconds(5);
    EXPECT_EQ(Scenes::activeName(), "Lobby");
    EXPECT_TRUE(CommonAssetBundleManager::instance()->existsDownloadedBundle("moon"));
}

}
