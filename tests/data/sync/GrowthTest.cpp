// What grows with time on several devices, with a game server that takes its time.
#include "core/ports/IServerSyncAllowanceContainer.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/resources/BaseResourcesController.h"
#include "tests/data/userdata/OnlineRun.h"
#include "tests/support/GameServer.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace game {

// Stands for the level being played: while it isn't over, the server's changes may not come in.
struct PlayedLevel : IServerSyncAllowanceContainer {
    bool isOver = true;
    bool isServerSyncAllowed() const override { return isOver; }
    bool isParametersUpdateAllowed() const override { return isOver; }
};

// A device whose lives refill by themselves. The base builds the run and the manager first, then
// the controller is made on that manager, and the level is registered before the controller is
// initialised.
class DeviceWithLives : public OnlineRun {
public:
    DeviceWithLives(const std::filesystem::path& folder, const GameServer& server)
        : OnlineRun(folder, server.url(), {}, &DeviceWithLives::addLives),
          resources(std::make_shared<BaseResourcesController>(D::i<AbstractGEManager>())) {
        ComponentProvider::registerComponent<IServerSyncAllowanceContainer>(level);
        resources->init();
    }
    int lives() { return count("life"); }
    void lose(int lives) { resources->increaseResourceValue("life", -lives); }
    // The three seconds outlast the two that a due life waits for the server.
    void meetServer() {
        logIn();
        fetch();
        game.seconds(3);
    }

    std::shared_ptr<PlayedLevel> level = std::make_shared<PlayedLevel>();

private:
    // Adds the lives before the run uses its models: at most 5, and one more per 1800 seconds.
    static void addLives(GameRun& run) {
        auto life = std::make_shared<ResourceModel>(3, "life");
        life->defaultMaxValue = life->defaultIncrementalMaxValue = 5;
        life->defaultRestorePeriod = 1800;
        life->defaultRestoreDeltaValue = 1;
        run.models->addOrUpdateModels(Type::of<ResourceModel>(), {life}, false);
    }

    const std::shared_ptr<BaseResourcesController> resources;
};

class GrowthTest : public testing::Test {
protected:
    void SetUp() override { std::filesystem::remove_all(folder); }
    void TearDown() override {
        // A failed test may have left the server holding its answers, so it is released first.
        server.isHolding = false;
        std::filesystem::remove_all(folder);
        DateTimeProvider::reset();
    }
    // Moves the clock without running a frame, as if the program had been closed or asleep.
    static void pass(std::chrono::minutes time) {
        DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() + time);
    }

    // The process number keeps test programs that run at the same time apart. The two folders
    // below are built from this one, so it has to be declared before them.
    const std::filesystem::path folder = testing::TempDir() + "growth-" + std::to_string(getpid());
    const std::filesystem::path phone = folder / "phone", tablet = folder / "tablet";
    GameServer server;
};

TEST_F(GrowthTest, aLifeWaitsTwoSecondsForTheServerAndNotForTheEndOfALevel) {
    DeviceWithLives device(phone, server);
    device.meetServer();
    device.lose(5);
    device.game.frames(3);
    // In the first round the server is silent, so the due life shows after one second as missing
    // and after three as there. In the second round a level is being played, and the life comes
    // within the first second.
    for (bool isInLevel : {false, true}) {
        int before = device.lives();
        device.level->isOver = !isInLevel;
        server.isHolding = !isInLevel;
        pass(std::chrono::minutes(30));
        device.manager->doModificationsSyncFromServer(false);
        device.game.seconds(1);
        EXPECT_EQ(device.lives(), isInLevel ? before + 1 : before);
        device.game.seconds(2);
        EXPECT_EQ(device.lives(), before + 1) << isInLevel;
        // Lets the sync end, so that the next round starts with none in progress.
        server.isHolding = false;
        device.until([&] { return !device.manager->isServerSyncInProgress(); });
    }
}

TEST_F(GrowthTest, whatGrewAndWasUsedOnOneDeviceDoesntGrowAgainOnTheOther) {
    // The cases differ in when the server's answer may be taken in. The result is the same for
    // each: one life.
    struct {
        const char* name;
        bool isSlow, isInLevel;
        int usedThere; // before the server answers
    } cases[] = {{"at once", false, false, 0},
                 {"late", true, false, 0},
                 {"in a level", false, true, 0},
                 {"late, in a level", true, true, 0},
                 {"late, after two were used there", true, false, 2}};
    for (auto& [name, isSlow, isInLevel, usedThere] : cases) {
        SCOPED_TRACE(name);
        // Clears the folders for the next case. The server isn't cleared and still has the changes
        // of the earlier ones.
        SetUp();
        {
            DeviceWithLives device(phone, server);
            device.meetServer();
            // Takes whatever number the earlier cases have left, to start from 0.
            device.lose(device.lives());
            device.send();
        }
        {
            DeviceWithLives device(tablet, server);
            device.meetServer();
            EXPECT_EQ(device.lives(), 0);
        }
        // 160 minutes are more than five periods of 30, so the phone is full again. It uses these
        // 5, and the 31 minutes that follow give one more.
        pass(std::chrono::minutes(160));
        {
            DeviceWithLives device(phone, server);
            device.meetServer();
            EXPECT_EQ(device.lives(), 5);
            device.lose(5);
            device.send();
        }
        pass(std::chrono::minutes(31));
        DeviceWithLives device(tablet, server);
        device.level->isOver = !isInLevel;
        server.isHolding = isSlow;
        device.session()->login(false);
        if (isSlow) {
            device.game.seconds(5);
            // The tablet last saw 0 and counts 191 minutes by itself, which fills it up to 5. The
            // server's answer then has to bring it down to 1, even if 2 of them were used
            // meanwhile.
            EXPECT_EQ(device.lives(), 5);
            device.lose(usedThere);
            device.game.seconds(1);
        }
        server.isHolding = false;
        device.until([&] { return device.lives() == 1; });
        // What was held back during the level may come in now and must not change the result.
        device.level->isOver = true;
        device.fetch();
        device.game.seconds(3);
        EXPECT_EQ(device.lives(), 1);
    }
}

TEST_F(GrowthTest, whatWasUsedAndGrewBackHereStaysWhenAnotherDeviceHasUsedSome) {
    for (auto* folder : {&phone, &tablet}) {
        DeviceWithLives device(*folder, server);
        device.meetServer();
        EXPECT_EQ(device.lives(), 5);
    }
    {
        DeviceWithLives device(tablet, server); // without a network
        device.lose(1);
        device.game.seconds(5);
    }
    pass(std::chrono::minutes(60));
    {
        DeviceWithLives device(phone, server);
        device.meetServer();
        device.lose(1);
        device.send();
    }
    DeviceWithLives device(tablet, server);
    device.game.seconds(5);
    // The life lost offline has grown back within the hour. Of the two losses only the phone's
    // still counts, so meeting the server gives 4 and not 3.
    EXPECT_EQ(device.lives(), 5);
    device.meetServer();
    EXPECT_EQ(device.lives(), 4);
}

}
