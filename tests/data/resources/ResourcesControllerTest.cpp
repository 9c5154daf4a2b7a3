/*
 * Checks how a resource that refills with time, here the lives, is counted when the clock runs,
 * jumps or was wrong, and how resources are changed by name. A controller is built on a test
 * manager, progress is loaded, and the tests then move the replaceable clock, run frames and read
 * the count and the timer. The clock is shared by the whole process, so it is put back after each
 * test. After a reload the tests ask the controller for the life data again.
 */
#include "core/eventbus/GameEventManager.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/TimeUtils.h"
#include "data/resources/BaseResourcesController.h"
#include "tests/data/gem/TestGEManager.h"

#include <gtest/gtest.h>

namespace game {

class ResourcesControllerTest : public testing::Test {
protected:
    void SetUp() override {
        ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        ComponentProvider::registerComponent<IGEModulesFactory>(std::make_shared<TestModulesFactory>());
        manager = ComponentProvider::instance()->node()->add<TestGEManager>();
        manager->init();
        // The controller is initialised before load(), so that it is there when the progress comes
        // in.
        controller = std::make_shared<BaseResourcesController>(manager);
        controller->init();
        manager->load();
        game.frames(6);
        life = controller->getResourceUserData("life");
    }
    void TearDown() override { DateTimeProvider::reset(); }
    // Sets a refill that began secondsAgo, negative for a start in the future. The frames then let
    // the controller work on both values.
    void set(int count, int secondsAgo) {
        life->setIntValue("last_restore_start_time", {.value = TimeUtils::getUnixTimeStamp() - secondsAgo});
        life->setIntValue("count", {.value = count});
        game.frames(4);
    }
    TestGame game;
    Ref<TestGEManager> manager;
    std::shared_ptr<BaseResourcesController> controller;
    std::shared_ptr<ResourceUserData> life;
};

TEST_F(ResourcesControllerTest, aNewPlayerHasAllLives) { EXPECT_EQ(life->value(), 5); }

TEST_F(ResourcesControllerTest, livesGrowBack) {
    // A life takes 1800 seconds: 4000 are two lives and 400 seconds of the next, so 2 becomes 4
    // with 1400 left. Growth ends at 5, a count above that stays, and a start in the future means
    // a whole period to wait.
    struct {
        int count, secondsAgo, now, timeLeft;
    } cases[] = {
        {2, 4000, 4, 1400}, {2, 10000, 5, 0}, {7, 10000, 7, 0}, {4, 10, 4, 1790}, {2, -100, 2, 1800}};
    for (auto& [count, secondsAgo, now, timeLeft] : cases) {
        set(count, secondsAgo);
        EXPECT_EQ(life->value(), now);
        EXPECT_NEAR(controller->getTimer("life")->timeToRestore(), timeLeft, 1)
            << count << " since " << secondsAgo;
    }
}

TEST_F(ResourcesControllerTest, livesGrowWhileTheGameRunsAndWhileItIsAway) {
    set(3, 1795);
    // 1795 of 1800 seconds are over, so the fourth life is 5 seconds away.
    EXPECT_EQ(life->value(), 3);
    game.seconds(8);
    EXPECT_EQ(life->value(), 4);
    DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() + std::chrono::minutes(30));
    game.seconds(2);
    EXPECT_EQ(life->value(), 5);
}

TEST_F(ResourcesControllerTest, aClockThatWasAheadDelaysNoLife) {
    DateTime now = DateTimeProvider::utcNow();
    for (bool isRestarted : {false, true}) {
        DateTimeProvider::setUtcNow(now + std::chrono::days(30));
        set(5, 0);
        // The refill starts here, while the clock is 30 days ahead.
        controller->increaseResourceValue("life", -2);
        EXPECT_EQ(life->value(), 3);
        DateTimeProvider::setUtcNow(now);
        if (isRestarted)
            manager->reloadUserData();
        else
            manager->onPause(false); // the program comes back
        game.frames(6);
        life = controller->getResourceUserData("life");
        EXPECT_TRUE(life->checkForTimeTravel().empty());
        game.seconds(1802);
        EXPECT_EQ(life->value(), 4);
    }
}

TEST_F(ResourcesControllerTest, aClockThatIsSetBackTakesNothingOfTheNextLife) {
    for (int step : {-500, -86'400, 86'400, -600}) {
        set(3, 0);
        game.seconds(1000);
        // A positive step goes forward and back before the game looks. Either way 1800 - 1000 =
        // 800 seconds are left.
        if (step > 0) DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() + std::chrono::seconds(step));
        DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() - std::chrono::seconds(std::abs(step)));
        manager->onPause(false);
        game.frames(6);
        EXPECT_EQ(life->value(), 3);
        EXPECT_NEAR(controller->getTimer("life")->timeToRestore(), 800, 3) << step;
    }
}

TEST_F(ResourcesControllerTest, eachLifeGrowsOnceAfterProgressWasLoadedAgain) {
    for (int i = 0; i < 3; ++i) {
        set(1, 1700);
        manager->reloadUserData();
        game.frames(6);
        life = controller->getResourceUserData("life");
    }
    set(1, 1700);
    // 1700 + 103 seconds make one life. A timer left from an earlier load would bring a second
    // one.
    game.seconds(103);
    EXPECT_EQ(life->value(), 2);
}

TEST_F(ResourcesControllerTest, changesResourcesByName) {
    EXPECT_TRUE(controller->setResourceValue("gold", 30));
    EXPECT_TRUE(controller->increaseResourceValue("gold", -10));
    EXPECT_EQ(controller->getResourceUserData("gold")->value(), 20);
    EXPECT_FALSE(controller->increaseResourceValue("silver", 1));
    EXPECT_TRUE(controller->isSkillAvailable("boostCross"));
    controller->setSkillAvailabilityOverride("boostCross", false);
    EXPECT_FALSE(controller->isSkillAvailable("boostCross"));
}

}
