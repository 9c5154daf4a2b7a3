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
        ComponentProvider::RegisterComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        ComponentProvider::RegisterComponent<IGEModulesFactory>(std::make_shared<TestModulesFactory>());
        manager = ComponentProvider::Instance()->node()->add<TestGEManager>();
        manager->init();
        controller = std::make_shared<BaseResourcesController>(manager);
        controller->init();
        manager->Load();
        game.frames(6);
        life = controller->GetResourceUserData("life");
    }
    void TearDown() override { DateTimeProvider::Reset(); }
    void set(int count, int secondsAgo) {
        life->SetIntValue("last_restore_start_time", {.value = TimeUtils::GetUnixTimeStamp() - secondsAgo});
        life->SetIntValue("count", {.value = count});
        game.frames(4);
    }
    TestGame game;
    Ref<TestGEManager> manager;
    std::shared_ptr<BaseResourcesController> controller;
    std::shared_ptr<ResourceUserData> life;
};

TEST_F(ResourcesControllerTest, aNewPlayerHasAllLives) { EXPECT_EQ(life->Value(), 5); }

TEST_F(ResourcesControllerTest, livesGrowBack) {
    struct {
        int count, secondsAgo, now, timeLeft;
    } cases[] = {
        {2, 4000, 4, 1400}, {2, 10000, 5, 0}, {7, 10000, 7, 0}, {4, 10, 4, 1790}, {2, -100, 2, 1800}};
    for (auto& [count, secondsAgo, now, timeLeft] : cases) {
        set(count, secondsAgo);
        EXPECT_EQ(life->Value(), now);
        EXPECT_NEAR(controller->GetTimer("life")->TimeToRestore(), timeLeft, 1)
            << count << " since " << secondsAgo;
    }
}

TEST_F(ResourcesControllerTest, livesGrowWhileTheGameRunsAndWhileItIsAway) {
    set(3, 1795);
    EXPECT_EQ(life->Value(), 3);
    game.seconds(8);
    EXPECT_EQ(life->Value(), 4);
    DateTimeProvider::SetUtcNow(DateTimeProvider::UtcNow() + std::chrono::minutes(30));
    game.seconds(2);
    EXPECT_EQ(life->Value(), 5);
}

TEST_F(ResourcesControllerTest, eachLifeGrowsOnceAfterProgressWasLoadedAgain) {
    for (int i = 0; i < 3; ++i) {
        set(1, 1700);
        manager->ReloadUserData();
        game.frames(6);
        life = controller->GetResourceUserData("life");
    }
    set(1, 1700);
    game.seconds(103);
    EXPECT_EQ(life->Value(), 2);
}

TEST_F(ResourcesControllerTest, changesResourcesByName) {
    EXPECT_TRUE(controller->SetResourceValue("gold", 30));
    EXPECT_TRUE(controller->IncreaseResourceValue("gold", -10));
    EXPECT_EQ(controller->GetResourceUserData("gold")->Value(), 20);
    EXPECT_FALSE(controller->IncreaseResourceValue("silver", 1));
    EXPECT_TRUE(controller->IsSkillAvailable("boostCross"));
    controller->SetSkillAvailabilityOverride("boostCross", false);
    EXPECT_FALSE(controller->IsSkillAvailable("boostCross"));
}

}
