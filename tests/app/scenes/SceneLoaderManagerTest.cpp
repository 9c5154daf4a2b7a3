/*
 * Takes the shipped game from the lobby to a level and back through the scene loader, and checks
 * the order of the events, what is locked and covered meanwhile and what remains afterwards.
 * loadScene only begins a change, which then goes on over several frames, so the tests let time
 * pass before they look. A change ends in two moments: first isLoading turns false and touches are
 * free, then the curtain melts and its node goes inactive. Holds, a slow awaitable or a loading
 * screen of its own can be put into that course.
 */
#include "app/scenes/SceneLoaderManager.h"

#include "app/scenes/Events.h"
#include "app/scenes/SceneCurtain.h"
#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneManagerExtended.h"
#include "core/steplets/StepletRunner.h"
#include "engine/scene/Time.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>

namespace game {

// The game as it ships, in its lobby.
class SceneLoaderManagerTest : public testing::Test {
protected:
    // Two seconds take the game from Logo to the lobby. The tests count on starting there, as the
    // expected "Lobby>Level" shows.
    SceneLoaderManagerTest() : game(TestGame::withContent()) {
        Scenes::load("Logo");
        game.seconds(2);
        scenes = SceneLoaderManager::instance();
    }
    bool isLocked() { return PopupManager::instance()->invisibleLocker->isShowed(); }
    bool isCurtainGone() { return !SceneCurtain::instance()->node()->isActive(); }

    TestGame game;
    Ref<SceneLoaderManager> scenes;
};

TEST_F(SceneLoaderManagerTest, tellsTheStepsOfAChange) {
    std::string told;
    // The word is copied into each action, because the actions run long after tell has returned;
    // told is shared by reference, so the words line up in the order of the events.
    auto tell = [&](const char* what) { return Action<>([&, what] { told += std::string(what) + " "; }); };
    scenes->sceneLoadStart.add([&](const std::string& name) { told += "start:" + name + " "; });
    subscribe<SceneLoadingStarted>(
        [&](const SceneLoadingStarted& e) { told += e.prevSceneName + ">" + e.sceneName + " "; });
    scenes->sceneLoaderCreated.add(tell("created"));
    scenes->tmpSceneLoadStart.add([&] { told += "tmp "; });
    scenes->tmpSceneLoaded.add([&] {
        told += Scenes::activeName() + " ";
        EXPECT_EQ(SceneLoaderManager::activeSceneType(), SceneType::InGame) << "the target's, from now on";
    });
    scenes->sceneReadyToShow.add(tell("ready"));
    scenes->sceneLoaded.add(tell("loaded"));
    subscribe<SceneLoadingFinished>([&](const SceneLoadingFinished& e) { told += "over:" + e.sceneName; });

    scenes->loadScene("Level");
    // A change is already under way, so this call must leave no trace: the string below holds a
    // single start, and the game ends up in Level.
    scenes->loadScene("Lobby"); // refused
    EXPECT_TRUE(isLocked());
    game.seconds(1);
    // The first tmp comes from tmpSceneLoadStart, the second is the name of the scene that is
    // active when tmpSceneLoaded is raised.
    EXPECT_EQ(told, "start:Level Lobby>Level created tmp tmp ready loaded over:Level");
    EXPECT_EQ(Scenes::activeName(), "Level");
    EXPECT_FALSE(isLocked());
}

TEST_F(SceneLoaderManagerTest, nothingMovesInTheOldSceneOnceItHasNoServices) {
    std::vector<double> deltas;
    // Kept in a variable because the same action has to be removed below. sceneLoadStarted is
    // static, and a listener left in it would go on pointing at the local vector.
    Action<> note = [&] { deltas.push_back(Time::delta()); };
    SceneManagerExtended::sceneLoadStarted.add(note);
    scenes->loadScene("Level");
    game.seconds(1);
    SceneManagerExtended::sceneLoadStarted.remove(note);
    ASSERT_FALSE(deltas.empty());
    // The first entry is from the moment the change begins to load; a delta of 0 means that the
    // time already stands by then.
    EXPECT_EQ(deltas[0], 0);
}

TEST_F(SceneLoaderManagerTest, whatCantBeLoadedLeadsToTheLobby) {
    scenes->loadScene("Nowhere");
    game.seconds(2);
    EXPECT_EQ(Scenes::activeName(), "Lobby");
    EXPECT_EQ(SceneLoaderManager::activeSceneType(), SceneType::Lobby);
    EXPECT_TRUE(isCurtainGone());
    EXPECT_FALSE(isLocked() || scenes->isLoading());
}

TEST_F(SceneLoaderManagerTest, staysClosedWhileSomebodyHoldsIt) {
    scenes->loadScene("Level");
    // Holds are counted. Level is active long before they end, yet after one of the two is given
    // back the change is still loading and locked.
    scenes->holdLoader();
    scenes->holdLoader();
    game.seconds(2);
    EXPECT_EQ(Scenes::activeName(), "Level");
    scenes->startSteplet(scenes->stopHoldingLoader());
    game.frames(10);
    EXPECT_TRUE(scenes->isLoading() && isLocked()) << "there is another one";
    scenes->startSteplet(scenes->stopHoldingLoader());
    game.frames(5);
    EXPECT_FALSE(scenes->isLoading() || isLocked()) << "what can be seen can be touched";
    game.seconds(1);
    EXPECT_TRUE(isCurtainGone());

    scenes->loadScene("Lobby");
    // Nobody gives this hold back, so longestHold alone can end the change. The same stretch of
    // time is spent twice: away from the game, where it must not count, and in play, where it
    // must.
    scenes->holdLoader(); // for ever
    game.seconds(2);
    game.pause();
    game.resume(SceneLoader::longestHold + 2);
    game.frames(2);
    EXPECT_TRUE(scenes->isLoading()) << "nothing went on while the player was away";
    game.seconds(SceneLoader::longestHold + 2);
    EXPECT_FALSE(scenes->isLoading());
}

// Handed to loadScene, it stretches a change by three seconds. It runs on the immortal runner, so
// it does not depend on a scene that the change takes away, and waits in real seconds, since the
// game's time may stand still during a change.
class SlowSync : public IAwaitable {
public:
    Steplet execute() override { return StepletRunner::immortalInstance()->runSteplet(wait()); }

private:
    static Steplet wait() { co_yield RealSeconds{3}; }
};

TEST_F(SceneLoaderManagerTest, aLongChangeShowsAPictureWithMovingDots) {
    auto curtain = SceneCurtain::instance();
    scenes->loadScene("Level", false, std::make_shared<SlowSync>());
    // The picture must be missing at 0.9 seconds and there at 1.5, halfway through the wait of
    // SlowSync.
    game.seconds(0.9);
    EXPECT_FALSE(curtain->node()->child("Picture")) << "a short one has none";
    game.seconds(0.6);
    auto picture = curtain->node()->child("Picture");
    ASSERT_TRUE(picture);
    EXPECT_TRUE(picture->get<Image>()->sprite);
    // Three dots can show 0, 1, 2 or 3 at a time, which makes the four different counts expected
    // below. The set drops repeats, so the order and pace of the dots do not matter.
    std::set<int> dots;
    for (int i = 0; i < 100; ++i) {
        game.frames(1);
        int shown = 0;
        for (int dot = 0; dot < 3; ++dot) shown += picture->child("Dots")->child(dot)->isActive();
        dots.insert(shown);
    }
    EXPECT_EQ(dots.size(), 4u);
    while (scenes->isLoading()) game.frames(1);
    EXPECT_EQ(Scenes::activeName(), "Level");
    game.seconds(curtain->meltSeconds + 0.1);
    EXPECT_TRUE(isCurtainGone());
    // The reference was good above and is empty now: the picture is destroyed after melting, not
    // merely switched off.
    EXPECT_FALSE(picture);
}

TEST_F(SceneLoaderManagerTest, theNextChangeMayBeginWhileThePictureMelts) {
    scenes->loadScene("Level", false, std::make_shared<SlowSync>());
    while (scenes->isLoading()) game.frames(1);
    // Loading is over but the picture is still there, so the next change begins in the middle of
    // the melting.
    ASSERT_TRUE(SceneCurtain::instance()->node()->child("Picture"));
    scenes->loadScene("Lobby");
    game.seconds(SceneCurtain::instance()->meltSeconds + 0.1);
    // The first melting would be finished by now. The curtain must stay all the same, because it
    // covers the second change already.
    EXPECT_FALSE(isCurtainGone());
    while (scenes->isLoading()) game.frames(1);
    game.seconds(1);
    EXPECT_TRUE(isCurtainGone());
}

// Gives a change without any loading screen.
class PlainFactory : public SceneLoaderFactory {
public:
    int asked = 0;
    void createSceneLoader(const std::string&, Action<Ref<SceneLoader>> callback) override {
        ++asked;
        // A null loader is a valid answer: the change has to run to its end without a loading
        // screen.
        callback(nullptr);
    }
    static void describe(Describe<PlainFactory>&);
};
DESCRIBE(PlainFactory) { d.base<SceneLoaderFactory>(); }

class PlainLevels : public ISceneLoaderProvider {
public:
    Ref<SceneLoaderFactory> factory;
    Ref<SceneLoaderFactory> getSceneLoaderFactory(const std::string& name) override {
        // With null the provider has nothing to offer for a scene. That is why asked stays at 1
        // for the Lobby and reaches 2 with the second Level.
        return name == "Level" ? factory : nullptr;
    }
};

TEST_F(SceneLoaderManagerTest, aFeatureMayBringItsOwnLoadingScreen) {
    auto factory = ComponentProvider::instance()->node()->add<PlainFactory>();
    auto provider = std::make_shared<PlainLevels>();
    provider->factory = factory;
    scenes->registerSceneLoaderProvider(provider);
    for (auto [scene, asked] : {std::pair("Level", 1), {"Lobby", 1}, {"Level", 2}}) {
        scenes->loadScene(scene);
        game.seconds(1);
        EXPECT_EQ(Scenes::activeName(), scene);
        EXPECT_FALSE(scenes->isLoading() || isLocked());
        EXPECT_EQ(factory->asked, asked);
    }
}

TEST_F(SceneLoaderManagerTest, manyChangesLeaveNothingBehind) {
    // Inactive ones count too, or leftovers that were merely switched off would be missed.
    auto count = [] { return Scenes::findAll<Scriptlet>(Inactive::Include).size(); };
    size_t before = 0;
    for (int i = 0; i < 12; ++i) {
        for (const char* scene : {"Level", "Lobby"}) {
            scenes->loadScene(scene);
            game.seconds(1.5);
        }
        // Taken after the second round trip, when whatever is created once and then kept already
        // exists. The ten rounds that follow must not add a single one.
        if (i == 1) before = count();
    }
    EXPECT_EQ(count(), before);
    EXPECT_FALSE(isLocked());
    // A hold on the time that some change forgot to release would show here.
    EXPECT_EQ(Time::scale(), 1);
}

}
