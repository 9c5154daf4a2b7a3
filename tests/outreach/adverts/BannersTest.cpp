/*
 * Drives the banner controller through scene changes, a pause of the app and a switch in the
 * profile, and compares what the ad network is asked for. The fixture starts in the preloader with
 * banners allowed. The test then moves the clock in steps, and each step takes away the requests
 * made so far, so the next one sees its own alone.
 */
#include "app/scenes/SceneLoaderManager.h"
#include "core/ports/IDialogueController.h"
#include "core/settings/ScenesContainer.h"
#include "core/steplets/AppStateListener.h"
#include "engine/base/Files.h"
#include "outreach/adverts/BannerController.h"
#include "telemetry/analytics/TimeInApp.h"
#include "tests/goods/adverts/Cinema.h"

namespace game {

class BannersTest : public Cinema {
protected:
    BannersTest() {
        enter(SceneType::Preloader);
        auto services = ComponentProvider::instance()->node();
        program = services->add<AppStateListener>();
        services->add<SceneLoaderManager>();
        open();
        profile().setShowBannerAds(true);
        services->add<TimeInApp>();
        services->add<BannerController>();
        game.seconds(100);
        network->asked.clear();
    }
    ~BannersTest() override { ScenesContainer::instance()->scenes.clear(); }

    // Gives the active scene's name a description of the wanted type, so the kind of scene changes
    // without loading one.
    static void enter(SceneType type) {
        SceneDescription scene;
        scene.type = type;
        scene.scene.shortName = Scenes::activeName();
        ScenesContainer::instance()->scenes = {scene};
    }
    using Asked = std::vector<std::string>;
    Asked after(double seconds) {
        game.seconds(seconds);
        return std::exchange(network->asked, {});
    }

    Ref<AppStateListener> program;
};

TEST_F(BannersTest, oneComesAMinuteAfterTheLobbyWithoutThePause) {
    enter(SceneType::Lobby);
    EXPECT_EQ(after(30), Asked{});
    program->onPause(true);
    EXPECT_EQ(after(20), Asked{});
    program->onPause(false);
    // The 30 seconds before the pause and these 25 make 55, still short of a minute; with the 20
    // of the pause it would be 75.
    EXPECT_EQ(after(25), Asked{});
    EXPECT_EQ(after(10), Asked{"banner"});
    enter(SceneType::InGame);
    EXPECT_EQ(after(1), Asked{"no banner"});
    enter(SceneType::Lobby);
    EXPECT_EQ(after(1), Asked{"banner"}) << "at once";
    profile().setShowBannerAds(false);
    EXPECT_EQ(after(1), Asked{"no banner"});
    profile().setShowBannerAds(true);
    EXPECT_EQ(after(100), Asked{});
}

}
