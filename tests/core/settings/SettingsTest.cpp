/*
 * Checks the settings classes: what the build profile decides, how asset paths and scenes are
 * looked up, what the player's settings keep across a restart, and how the screen's shape is
 * judged. Most tests fill an object by hand and ask it. The restart is played by two engines, one
 * after the other, on the same data folder.
 */
#include "core/settings/AssetletSettings.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/DeviceIDHelper.h"
#include "core/settings/DeviceStatus.h"
#include "core/settings/GameSettings.h"
#include "core/settings/ScenesContainer.h"
#include "engine/device/Prefs.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

TEST(CustomBuildSettings, followTheProfile) {
    TestGame engine;
    CustomBuildSettings settings;
    settings.debugServers.serverUrl = "debug";
    settings.debugServers.bundleServers = {{AssetBundleServer::Cloudflare, "a"},
                                           {AssetBundleServer::Amazon, "b"},
                                           {AssetBundleServer::Cloudflare, "c"}};
    settings.debugModelSettings = DebugModel::playtest;
    EXPECT_EQ(settings.serverUrl(), "debug");
    // The same settings give another answer once the model changes: playtest writes no log file,
    // debug does.
    EXPECT_FALSE(settings.writesLogFile());
    // Servers of the wanted kind come first and the others follow in their listed order as a
    // fallback: b, then a and c.
    EXPECT_EQ(settings.getAssetBundleServerUrls(AssetBundleServer::Amazon),
              (std::vector<std::string>{"b", "a", "c"}));
    settings.debugModelSettings = DebugModel::debug;
    EXPECT_TRUE(settings.writesLogFile());
}

TEST(AssetletSettings, knowTheFolderOfTheirLink) {
    TestGame engine;
    AssetletSettings settings;
    EXPECT_EQ(settings.path(), "");
    settings.link.fullPath = "quests/actions/all";
    // The part after the last slash is the asset itself and is dropped; an empty link gives an
    // empty path.
    EXPECT_EQ(settings.path(), "quests/actions");
    EXPECT_FALSE(AssetletSettings::getSettings(Type::of<ScenesContainer>()));
}

TEST(ScenesContainer, findsScenes) {
    TestGame engine;
    ScenesContainer container;
    // Both scenes share a type, so a search by type has to choose, and it takes the first in the
    // list.
    container.scenes = {{"first", SceneType::Lobby, {"Island", "", ""}},
                        {"second", SceneType::Lobby, {"Cave", "", ""}}};
    EXPECT_EQ(container.getSceneDescription("ISLAND")->tag, "first");
    EXPECT_EQ(container.getSceneDescription(SceneType::Lobby)->tag, "first");
    // Tags are compared exactly, while scene names ignore case.
    EXPECT_FALSE(container.getSceneDescriptionByTag("First"));
    EXPECT_EQ(container.getType("cave"), SceneType::Lobby);
    // A scene name nobody listed throws here, where the lookup by tag gives an empty result.
    EXPECT_THROW(container.getType("Moon"), Error);
}

// The first engine lives in an inner block so that it has ended, and its data is on disk, before
// the second one starts with the same folder.
TEST(GameSettings, surviveARestart) {
    Options options = Options::test();
    options.data = testing::TempDir() + "settings-test";
    std::filesystem::remove_all(options.data);
    std::string id;
    {
        TestEngine engine(options);
        auto settings = SceneNode::create("settings")->add<GameSettings>();
        settings->init();
        int changes = 0;
        settings->musicChangeEventHandler.add([&] { ++changes; });
        settings->setMusic(true);
        settings->setMusic(false);
        settings->setLastFbUserId("42");
        settings->setLastFbUserId("");
        // Two calls but one event: music is on from the start, so setting it to true changes
        // nothing.
        EXPECT_EQ(changes, 1);
        EXPECT_TRUE(settings->notificationOn());
        id = DeviceIDHelper::get();
        EXPECT_EQ(DeviceIDHelper::get(), id);
    }
    TestEngine engine(options);
    auto settings = SceneNode::create("settings")->add<GameSettings>();
    settings->init();
    EXPECT_TRUE(!settings->music() && settings->sound());
    // The empty id set last didn't replace "42"; the setting remembers the last real user.
    EXPECT_EQ(settings->lastFbUserId(), "42");
    EXPECT_EQ(DeviceIDHelper::get(), id);
    // The device id is kept in two places, so wiping the preferences alone doesn't give the device
    // a new one.
    Prefs::removeAll();
    EXPECT_EQ(DeviceIDHelper::get(), id) << "the file still has it";
    std::filesystem::remove_all(options.data);
}

TEST(DeviceStatus, tellsTheShapeOfTheScreen) {
    TestGame engine;
    auto status = SceneNode::create("status")->add<DeviceStatus>();
    status->init(DeviceStatus::DeviceStatusBlockMode::Landscape, 0);
    std::vector<Vec2> changes;
    status->onResolutionChange.add([&](Vec2 size) { changes.push_back(size); });
    using enum DeviceStatus::AspectRatioSupport;
    // Ratios are matched with some tolerance: 1550 by 1000 is 1.55 and still counts as 3:2. 2960
    // by 1440 is about 2.06, above 16:9 (1.78) and near no supported ratio; 2048 by 1536 is 1.33,
    // below it and unsupported too.
    struct {
        Vec2 size;
        DeviceStatus::AspectRatioSupport ratio;
        bool isHigherThan16by9;
    } cases[] = {{{1920, 1080}, Aspect16by9, false},
                 {{2960, 1440}, Unsupported, true},
                 {{2048, 1536}, Unsupported, false},
                 {{1550, 1000}, Aspect3by2, false}};
    for (auto& c : cases) {
        Screen::resize(c.size, {{}, c.size}, 96);
        EXPECT_EQ(status->aspectRatio(), c.ratio) << c.size.x;
        EXPECT_EQ(status->aspectRationHigherThan(Aspect16by9), c.isHigherThan16by9) << c.size.x;
    }
    // One event for each resize, as each row has another size than the one before.
    EXPECT_EQ(changes.size(), 4u);
    status->unlockRotation();
    EXPECT_TRUE(status->isRotationLock());
}

}
