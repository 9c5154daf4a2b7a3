#include "core/settings/AssetletSettings.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/GameSettings.h"
#include "core/settings/ScenesContainer.h"
#include "core/util/DeviceIDHelper.h"
#include "core/util/DeviceStatus.h"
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
    settings.includedBundles = {"ui"};
    settings.additionalBundles = {"tools"};
    settings.DebugModelSettings = DebugModel::playtest;
    EXPECT_EQ(settings.ServerUrl(), "debug");
    EXPECT_EQ(settings.IncludedBundles().size(), 1u);
    EXPECT_FALSE(settings.WritesLogFile());
    EXPECT_EQ(settings.GetAssetBundleServerUrls(AssetBundleServer::Amazon),
              (std::vector<std::string>{"b", "a", "c"}));
    settings.DebugModelSettings = DebugModel::debug;
    EXPECT_EQ(settings.IncludedBundles().size(), 2u);
    EXPECT_TRUE(settings.WritesLogFile());
}

TEST(AssetletSettings, knowTheFolderOfTheirLink) {
    TestGame engine;
    AssetletSettings settings;
    EXPECT_EQ(settings.Path(), "");
    settings.link.fullPath = "quests/actions/all";
    EXPECT_EQ(settings.Path(), "quests/actions");
    EXPECT_FALSE(AssetletSettings::GetSettings(Type::of<ScenesContainer>()));
}

TEST(ScenesContainer, findsScenes) {
    TestGame engine;
    ScenesContainer container;
    container.scenes = {{"first", SceneType::Lobby, {"Island", "", ""}},
                        {"second", SceneType::Lobby, {"Cave", "", ""}}};
    EXPECT_EQ(container.GetSceneDescription("ISLAND")->tag, "first");
    EXPECT_EQ(container.GetSceneDescription(SceneType::Lobby)->tag, "first");
    EXPECT_FALSE(container.GetSceneDescriptionByTag("First"));
    EXPECT_EQ(container.GetType("cave"), SceneType::Lobby);
    EXPECT_THROW(container.GetType("Moon"), Error);
}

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
        settings->SetMusic(true);
        settings->SetMusic(false);
        settings->SetLastFbUserId("42");
        settings->SetLastFbUserId("");
        EXPECT_EQ(changes, 1);
        EXPECT_TRUE(settings->NotificationOn());
        id = DeviceIDHelper::Get();
        EXPECT_EQ(DeviceIDHelper::Get(), id);
    }
    TestEngine engine(options);
    auto settings = SceneNode::create("settings")->add<GameSettings>();
    settings->init();
    EXPECT_TRUE(!settings->music() && settings->sound());
    EXPECT_EQ(settings->lastFbUserId(), "42");
    EXPECT_EQ(DeviceIDHelper::Get(), id);
    Prefs::removeAll();
    EXPECT_EQ(DeviceIDHelper::Get(), id) << "the file still has it";
    std::filesystem::remove_all(options.data);
}

TEST(DeviceStatus, tellsTheShapeOfTheScreen) {
    TestGame engine;
    auto status = SceneNode::create("status")->add<DeviceStatus>();
    status->Init(DeviceStatus::DeviceStatusBlockMode::Landscape, 0, false);
    std::vector<Vec2> changes;
    status->OnResolutionChange.add([&](Vec2 size) { changes.push_back(size); });
    using enum DeviceStatus::AspectRatioSupport;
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
        EXPECT_EQ(status->AspectRatio(), c.ratio) << c.size.x;
        EXPECT_EQ(status->AspectRationHigherThan(Aspect16by9), c.isHigherThan16by9) << c.size.x;
    }
    EXPECT_EQ(changes.size(), 4u);
    status->UnlockRotation();
    EXPECT_TRUE(status->IsRotationLock());
}

}
