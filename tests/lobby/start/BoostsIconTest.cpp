#include "core/steplets/TimeUtils.h"
#include "data/entities/Player.h"
#include "data/resources/ResourceModel.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "tests/lobby/IslandTest.h"

namespace game {

TEST_F(IslandTest, boostsThatAreFreeForAWhileHaveAnIcon) {
    auto icon = [] { return S::di<LobbyIconContainerManager>()->getIcon("Boosts"); };
    auto give = [](const char* boost, int seconds) {
        Player::data()->applyUDModifications({UDModification::createUDModification<ResourceModel>(
            boost, "infinite_until", {.value = int(TimeUtils::getUnixTimeStamp()) + seconds})});
    };
    game->seconds(4);
    ASSERT_TRUE(icon());
    EXPECT_FALSE(icon()->node()->isActiveInTree());
    give("horn", 90);
    give("amuletBomb", 30);
    game->seconds(1);
    EXPECT_TRUE(icon()->node()->isActiveInTree());
    EXPECT_LT(distance(icon()->node()->position(), icon()->node()->parent()->position()), 0.01f);
    EXPECT_NE(icon()->timerView->label->text.find("29"), std::string::npos) << icon()->timerView->label->text;
    game->seconds(32);
    EXPECT_TRUE(icon()->node()->isActiveInTree()) << "the other one is still free";
    game->seconds(62);
    EXPECT_FALSE(icon()->node()->isActiveInTree());
}

}
