// The game as it ships, from its first picture on.
#include "app/startup/GiveStartResourcesLoadingStage.h"
#include "app/startup/ServiceStarter.h"
#include "app/startup/spare/KestrunePreloaderLoader.h"
#include "core/eventbus/GameEvents.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/profile/UserProfileController.h"
#include "engine/assets/Texture.h"
#include "engine/base/Error.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scenes.h"
#include "goods/adverts/Kestrune.h"
#include "models/Events.h"
#include "models/config/FMResourcesController.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

// Gives the shipped game one second from Logo on, after which a new player's services and data can
// be asked for.
class StartTest : public testing::Test {
protected:
    StartTest() : game(TestGame::withContent()) {
        Scenes::load("Logo");
        game.seconds(1);
    }
    static int amount(const std::string& resource) {
        return D::i<BaseResourcesController>()->getResourceUserData(resource)->value();
    }
    TestGame game;
};

TEST(PreloaderLoaderTest, waitsForThePublishersKitButNotForEver) {
    // When the kit reports, the lobby must be there within a second. When it does not, nothing may
    // have happened after 2 + 1 seconds, but the lobby must be there after 6, so the limit for
    // waiting lies in between.
    for (bool isToldSoon : {true, false}) {
        TestGame game(TestGame::withContent());
        auto entry = SceneNode::create("Start")->add<KestrunePreloaderLoader>();
        // Preloader is passed through: the scene that the test finds active at the end is the
        // Lobby.
        entry->sceneLink.shortName = "Preloader";
        game.seconds(2);
        EXPECT_EQ(Scenes::activeName(), "");
        if (isToldSoon) Kestrune::onInitialized.raise();
        game.seconds(1);
        EXPECT_EQ(Scenes::activeName(), isToldSoon ? "Lobby" : "");
        game.seconds(3);
        EXPECT_EQ(Scenes::activeName(), "Lobby");
    }
}

TEST_F(StartTest, starsHaveNoLimitAndWhatTheGoldDoesIsTold) {
    auto stars = D::i<BaseResourcesController>()->getResourceUserData("rum");
    // The value still fits a 32-bit int, whose largest is 2,147,483,647, and is high enough to
    // count as no limit.
    EXPECT_EQ(stars->maxValue(), 2'000'000'000);
    EXPECT_EQ(stars->restorePeriod(), 0);

    std::vector<int> changes;
    subscribe<GoldChanged>([&](const GoldChanged& gold) { changes.push_back(gold.delta); });
    // The frames after each change let its event out before the next one. The listener must hear
    // 50 and -30 one by one, not their sum of 20.
    for (int change : {50, -30}) {
        D::i<BaseResourcesController>()->increaseResourceValue("gold", change);
        game.frames(2);
    }
    EXPECT_EQ(changes, (std::vector<int>{50, -30}));
}

TEST_F(StartTest, theFocusGroupSaysFromWhichLevelOnABoostIsThere) {
    using R = FMResourcesController;
    // No group has spoken yet, so the shipped content decides: the hammer opens at 8, which a new
    // player has not reached.
    EXPECT_EQ(R::getUnlockingLvlNumber("boostHammer"), 8);
    EXPECT_TRUE(R::isLevelForUnlock(14));
    EXPECT_FALSE(R::isLevelForUnlock(9));
    EXPECT_FALSE(D::i<BaseResourcesController>()->isSkillAvailable("boostHammer")) << "for a new player";
    EXPECT_TRUE(D::i<BaseResourcesController>()->isSkillAvailable("compass")) << "no level opens it";

    auto profile = UserProfileController::instance();
    // This is a copy. The change reaches the profile through setFocusGroup, and those who depend
    // on it through dataUpdated.
    FocusGroupInfo group = profile->userProfile()->focusGroup();
    // emplace puts an empty map in place of whatever was there, so the group names this one boost.
    // The key is the boost's name with Unlock behind it.
    group.parameters.emplace()["boostHammerUnlock"] = 1;
    profile->userProfile()->setFocusGroupId("31");
    profile->userProfile()->setFocusGroup(group);
    profile->dataUpdated().raise();
    EXPECT_EQ(R::getUnlockingLvlNumber("boostHammer"), 1);
    EXPECT_TRUE(D::i<BaseResourcesController>()->isSkillAvailable("boostHammer"));
    EXPECT_EQ(R::getUnlockingLvlNumber("horn"), 17) << "it says nothing of others";
}

TEST_F(StartTest, startResourcesAreGivenOnce) {
    auto stage = SceneNode::create("Stage")->add<GiveStartResourcesLoadingStage>();
    stage->prefsName = "welcome";
    // With nothing to give, the stage must finish without setting its key; otherwise resources
    // that are added later would count as given already.
    stage->resources.clear();
    int finished = 0;
    stage->stageFinished.add([&] { ++finished; });
    stage->startStage();
    EXPECT_FALSE(D::i<PersistentPrefsManager>()->hasKey(stage->prefsName)) << "there was nothing to give";
    stage->resources = {{"gold", 70}};
    int before = amount("gold");
    // The first pass adds 70 and sets the gift as given, the second adds nothing, so the same sum
    // holds after both.
    for (int i = 0; i < 2; ++i) {
        stage->startStage();
        game.frames(2);
        EXPECT_EQ(amount("gold"), before + 70);
    }
    // One for the empty start and two for the loop: the stage reports its end even when it gives
    // nothing, so whoever waits for it can go on.
    EXPECT_EQ(finished, 3);
}

TEST(FirstPictureTest, standsStillUntilTheLobbyIsThere) {
    // The three shapes are 16:9, 4:3 and 20:9, as the picture has to stand still on narrow and
    // wide screens alike.
    for (auto [width, height] : {std::pair(1280, 720), {1024, 768}, {1600, 720}}) {
        Options options = TestGame::withContent();
        options.display = Display::Picture;
        options.width = width;
        options.height = height;
        TestGame game(options);
        Scenes::load("Logo");
        game.frames(1);
        auto first = Screen::capture()->pixels();
        // A screen of one colour would pass the comparison below without proving anything. At 1280
        // x 720 the second index is 460800, the start of row 360, so the top left pixel is
        // compared with one halfway down the left edge.
        EXPECT_NE(first.front(), first[first.size() / 2]) << "it shows something";
        // The first frame is the model, so counting goes on at 2. The scene is looked at before a
        // frame runs, so the frame in which the lobby becomes active is compared as well.
        for (int frame = 2; Scenes::activeName() != "Lobby"; ++frame) {
            game.frames(1);
            EXPECT_TRUE(Screen::capture()->pixels() == first)
                << width << " x " << height << ", frame " << frame;
        }
    }
}

// One that breaks, and one that is never ready.
class BrokenService : public IStartService {
public:
    void make() override { throw Error("broken"); }
    static void describe(Describe<BrokenService>&);
};
// This description lets the starter make the service from its name alone.
DESCRIBE(BrokenService) { d.implements<IStartService>().creates<IStartService>(); }

// Never ready, so that a wait for the lobby can end by its time limit alone.
class LateService : public IStartService {
public:
    // Static, because the test has no hold on the objects the starter makes; for the same reason
    // it is set back to 0 before use.
    static inline int loaded = 0;
    void make() override {}
    void onDataLoaded() override { ++loaded; }
    bool isReadyForLobby() const override { return false; }
    static void describe(Describe<LateService>&);
};
DESCRIBE(LateService) { d.implements<IStartService>().creates<IStartService>(); }

TEST(ServiceStarterTest, noServiceKeepsThePlayerFromTheLobby) {
    TestGame game;
    ServiceStarter services;
    LateService::loaded = 0;
    // The first throws while it is made and the second name belongs to no class. Neither may keep
    // LateService from being made.
    services.make({"BrokenService", "NobodyHasWrittenIt", "LateService"});
    services.onDataLoaded();
    // The data has been announced already, so this one must be told on its own. That makes 1 + 1 =
    // 2; if the first one were told again, it would be 3.
    services.make({"LateService"}); // later than the others
    EXPECT_EQ(LateService::loaded, 2);
    // LateService never gets ready, so the wait runs into its limit, which must lie between 0.4
    // and 0.6 seconds.
    auto waiting = SceneNode::create("Host")->add<Scriptlet>()->startSteplet(services.waitForLobby());
    game.seconds(0.4);
    EXPECT_TRUE(waiting.isRunning());
    game.seconds(0.2);
    EXPECT_FALSE(waiting.isRunning());
}

}
