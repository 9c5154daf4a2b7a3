/*
 * Starts all framework services in a test engine with a data folder of its own and checks how long
 * they and their data last. Services must outlive a scene change and end with the engine, while
 * settings, device id and logs must survive in the folder for the next start. Calling start again
 * therefore plays a restart of the program.
 */
#include "core/services/FrameworkServices.h"

#include "core/eventbus/GameEventManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/DeviceIDHelper.h"
#include "core/settings/DeviceStatus.h"
#include "core/settings/GameSettings.h"
#include "core/steplets/AppStateListener.h"
#include "tests/support/TestEngine.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace game {

struct FrameworkServicesTest : testing::Test {
    // The folder is emptied once here and not in start, or a restart would lose the data it is
    // meant to find.
    FrameworkServicesTest() {
        options.data = testing::TempDir() + "framework-test";
        std::filesystem::remove_all(options.data);
        start();
    }
    ~FrameworkServicesTest() override {
        // The engine ends first, so nothing still writes to the folder when it is removed.
        engine.reset();
        std::filesystem::remove_all(options.data);
    }
    void start() {
        engine.reset();
        engine.emplace(options);
        Scenes::setSource([](auto&) -> Scenes::Found {
            return {[] { return Scenes::Builder([] { return std::vector<SceneNode*>(); }); }};
        });
        // The settings need a running engine and must be changed before the services start and
        // read them.
        CustomBuildSettings::instance()->writeInRelease = true;
        FrameworkServices::start();
    }
    Options options = Options::test();
    std::optional<TestEngine> engine;
};

TEST_F(FrameworkServicesTest, lastUntilTheProgramEnds) {
    Scenes::load("next");
    // The frames let the requested scene replace the old one, so what is found below has survived
    // the change.
    engine->frames(2);
    // Interface and class must lead to the same object, or listeners and senders of events would
    // miss each other.
    EXPECT_EQ(D::i<IGameEventObservable>().get(), D::i<GameEventManager>().get());
    bool isPaused = false;
    D::i<AppStateListener>()->onApplicationPauseEvent.add([&](bool paused) { isPaused = paused; });
    engine->pause();
    EXPECT_TRUE(isPaused);
    EXPECT_TRUE(D::i<DeviceStatus>()->isRotationForbidden());
    engine.reset();
    EXPECT_FALSE(D::i<IGameEventObservable>());
}

TEST_F(FrameworkServicesTest, rememberWhatTheyKnowOfThePlayer) {
    std::string id = DeviceIDHelper::get();
    D::i<GameSettings>()->setMusic(false);
    start();
    EXPECT_EQ(DeviceIDHelper::get(), id);
    EXPECT_FALSE(D::i<GameSettings>()->music());
    EXPECT_TRUE(std::filesystem::exists(options.data + "/log.txt"));
    // The first run's log, moved aside when the second run opened its own log.txt.
    EXPECT_TRUE(std::filesystem::exists(options.data + "/log1.txt"));
}

}
