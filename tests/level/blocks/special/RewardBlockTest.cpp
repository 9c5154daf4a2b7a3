/*
 * A reward block adds to the player's stock of additional moves when it is destroyed in play, and
 * not when a level opens or is torn down. A small level is read from text, its model for one
 * letter is replaced by a hand-made reward, and two sessions are opened on it: one is thrown away
 * whole, in the other the block is destroyed. Both results are compared with the stock read before
 * the first.
 */
#include "data/resources/BaseResourcesController.h"
#include "engine/scene/Scenes.h"
#include "level/blocks/special/UDModificationApplyBlock.h"
#include "level/session/FMInGameCycleController.h"
#include "models/elements/BlockKinds.h"
#include "models/ingame/LevelText.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

TEST(RewardBlockTest, paysOnceWhenItIsDestroyedButNotWhenALevelOpensOrEnds) {
    TestGame game(TestGame::withContent());
    Scenes::load("Preloader");
    game.seconds(1.5);
    breakOffTalk();
    auto coins = [] {
        return D::i<BaseResourcesController>()
            ->getResourceByName("additionalMoves")
            ->resourceUserData()
            ->value();
    };
    auto start = [&] {
        std::vector<LevelText::Problem> errors;
        auto level = std::make_shared<LvlModel>(1, "1");
        auto board = LevelText::read("name: Test\nmoves: 9\ngoals: redBlock 99\ncolours: red green blue\n"
                                     "legend: w = bv_shrimp\nboard:\n  w G B\n  R R G\n  G B R\n",
                                     errors);
        auto reward = std::make_shared<UdModificationApplyBlockModel>();
        reward->type = "UDModificationApplyBlockModel";
        reward->lifeCount = 1;
        reward->udModifications = {30, 9999}; // the second one isn't known
        // The reward takes over the id of the model it replaces, so w on the board leads to it.
        for (auto& model : board->blockBank)
            if (model->view == "bv_shrimp") reward->id = model->id, model = reward;
        level->setInGame(board);
        auto session = SceneNode::create("Session")->add<FMInGameCycleController>();
        game.frames(1);
        session->loadBoard(level);
        return session;
    };
    int before = coins();
    auto session = start();
    destroyNow(session->node());
    EXPECT_EQ(coins(), before);

    session = start();
    auto block = session->grid()->globalGetCellPositionForced({0, 2})->block();
    ASSERT_TRUE(block.as<UDModificationApplyBlock>());
    block->destroySelf(true);
    game.frames(2);
    // The count in before is older than both sessions, so neither opening has paid: the 5 comes
    // from this one block.
    EXPECT_EQ(coins(), before + 5);
}

}
