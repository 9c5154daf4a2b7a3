#include "goods/claims/PlayerWallet.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/LvlUserData.h"
#include "tests/lobby/IslandTest.h"

namespace game {

class MissingStarsTest : public IslandTest {
protected:
    static int stars() { return PlayerWallet::of("rum")->value(); }
    // As it is once the player was done with a level: won with so many moves left, or left behind for gold.
    static void finish(const char* name, int tries, int movesLeft, int stars) {
        auto level = D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>(name)->lvlUD();
        for (int i = 0; i < tries; ++i) PlayerWallet::apply(level->createTryModification());
        auto changes =
            LvlUserData::createLvlStateModification(level->level()->id, LvlUserData::LVL_STATE_COMPLETED);
        std::ranges::copy(level->createScoreModification(movesLeft), std::back_inserter(changes));
        std::ranges::copy(PlayerWallet::of("rum")->createModificationByValue(stars),
                          std::back_inserter(changes));
        PlayerWallet::apply(changes);
    }
};

// Of an older game, in which a level that was left behind brought none.
TEST_F(MissingStarsTest, areGivenOnce) {
    finish("1", 1, 4, 1);
    finish("2", 9, 0, 1); // with the last move
    finish("3", 7, 0, 0);
    finish("4", 5, 0, 0);
    EXPECT_EQ(stars(), 2);
    for (int visit = 0; visit < 2; ++visit) {
        start();
        EXPECT_EQ(stars(), 4) << "one for each of two levels";
    }
    auto quest = D::i<AbstractGEManager>()->getModelManager()->getModel<QuestModel>("pier_plank");
    auto paid = quest->questUserData()->createQuestStateModifications(QuestState::Success);
    std::ranges::copy(PlayerWallet::of("rum")->createModificationByValue(-quest->requiredStars()),
                      std::back_inserter(paid));
    PlayerWallet::apply(paid);
    start();
    EXPECT_EQ(stars(), 4 - quest->requiredStars()) << "what was spent isn't missing";
}

}
