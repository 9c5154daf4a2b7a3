/*
 * Blocks lose lives, die and return to a pool, and a pass of damage over several positions decides
 * whom it reaches, in what order and how long the positions stay locked. Each test builds a tiny
 * board from text, acts on it and watches through the blocks' events, the stack of a position or
 * the engine's clock. The last tests cover how new blocks are put into a stack and how their kinds
 * are chosen.
 */
#include "level/generation/BlockGenerationRule.h"
#include "level/params/CellPositionDamagingControllerParams.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

TEST(Block, losesALifeWithEachHit) {
    TestBoard board("  3 G\n");
    auto box = board.block(0, 0);
    std::vector<int> lives;
    bool isOver = false;
    box->damageEventHandler.add([&](const Ref<Block>& one) { lives.push_back(one->lifeCount); });
    box->destroyEventHandler.add([&](const Ref<Block>& one, bool) {
        isOver = true;
        EXPECT_GE(one->deathColor, 0);
        // Handlers run before the block leaves its place, so they may still ask where it stands
        // and what colour it died with.
        EXPECT_EQ(one->cellPosition->block(), box) << "it still stands there";
    });
    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(isOver);
        board.at(0, 0).damage(DamageType::Elements);
    }
    EXPECT_TRUE(isOver);
    EXPECT_FALSE(box) << "its life is over";
    // The third hit raises the destroy event and not the damage event, so 0 is missing here.
    EXPECT_EQ(lives, (std::vector<int>{2, 1}));
}

TEST(Block, aChainTakesTheHitUnlessItLetsThrough) {
    for (bool isBypass : {false, true}) {
        TestBoard board("  x G\n", "legend: x = bv_chain1 + redBlock\n");
        auto red = board.block(0, 0)->decoratedBlock();
        board.block(0, 0)->damageBypass_ = isBypass;
        // One hit takes the chain and leaves the red block, which needs a second. With the bypass
        // the same hit goes on through the chain, and both are gone.
        board.damage({{0, 0}});
        EXPECT_EQ(board.block(0, 0), isBypass ? nullptr : red);
        if (!isBypass) board.damage({{0, 0}});
        EXPECT_FALSE(red);
    }
}

TEST(Block, aStackMatchesByWhatAllItsBlocksShare) {
    TestBoard board("  x R G\n", "legend: x = bv_chain1 + redBlock\n");
    auto chain = board.block(0, 0);
    EXPECT_TRUE(chain->willLink(*board.block(1, 0)));
    EXPECT_FALSE(chain->willLink(*board.block(2, 0)));
    EXPECT_FALSE(chain->dynamic()) << "a chained block stays";
    EXPECT_TRUE(chain->decoratedBlock()->dynamic());
    // The stack's link bits are those that chain and block share. A collapsing block offers none,
    // and so neither does the stack.
    chain->decoratedBlock()->setIsCollapsing(true);
    EXPECT_EQ(chain->linkBit(), 0);
}

TEST(Block, comesBackAsAnotherOne) {
    TestBoard board("  R G\n");
    auto red = board.block(0, 0);
    auto* place = red->record();
    int calls = 0;
    red->destroyEventHandler.add([&] { ++calls; });
    red->setAlternativeDeath();
    red->destroySelf(true);
    EXPECT_EQ(calls, 1);
    auto next = board.createBlock("blueBlock");
    // The new block sits in the record of the old one. References must tell the two lives apart,
    // and nothing may carry over: not the handler, whose count stays 1, nor the mark of a target.
    EXPECT_EQ(next->record(), place) << "the pool had one";
    EXPECT_FALSE(red);
    EXPECT_FALSE(next->isTarget());
    next->destroySelf();
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(board.blocks->busy(), 1);
}

TEST(Damage, goesFromTheLastToTheFirst) {
    TestBoard board("  R G B\n");
    std::string order;
    for (auto& position : board.grid->globalCellPositionList())
        position->block()->destroyEventHandler.add(
            [&](const Ref<Block>& block, bool) { order += block->blockModel->view[0]; });
    board.damage({{0, 0}, {1, 0}, {2, 0}});
    EXPECT_EQ(order, "bgr");
    EXPECT_TRUE(board.grid->isAllCellPositionsUnlocked());
}

TEST(Damage, reachesShieldsOfTheSameColourOnce) {
    struct Case {
        const char* shield;
        DamageType type;
        int hits;
    };
    for (auto& [shield, type, hits] :
         {Case{"red_box_3", DamageType::Match3, 1}, Case{"green_box_3", DamageType::Match3, 0},
          Case{"bv_box3", DamageType::Match3, 1}, Case{"red_box_3", DamageType::Boost, 0},
          Case{"red_box_3", DamageType::Combo, 1}}) {
        TestBoard board("  R x R\n  B R B\n", std::string("legend: x = ") + shield + "\n");
        // All three damaged places touch the shield at (1, 1), yet one pass takes no more than one
        // life. A shield without a colour loses it to a red match as well; a red one loses it to a
        // combo too, but not to a boost.
        board.damage({{0, 1}, {1, 0}, {2, 1}}, type);
        EXPECT_EQ(board.block(1, 1)->lifeCount, 3 - hits) << shield << int(type);
    }
}

TEST(Damage, holdsPositionsFromWhereSomethingFliesToItsGoal) {
    TestBoard board("  R G B\n");
    auto params = CellPositionDamagingControllerParams::instance();
    board.block(0, 0)->setAlternativeDeath();
    board.damage({{0, 0}, {1, 0}});
    EXPECT_TRUE(board.at(0, 0).isLock());
    EXPECT_FALSE(board.at(1, 0).isLock());
    board.engine.seconds(params->delayAfterTargetDamage + 0.1);
    EXPECT_FALSE(board.at(0, 0).isLock());
}

TEST(Damage, mayGoOneByOne) {
    TestBoard board("  R G B\n");
    // The pass runs backwards: blue and green go first, then the 0.3 seconds of the green block
    // hold up the red. After 0.2 seconds red still stands, after 0.4 it is gone.
    board.block(1, 0)->delayAfterDamage = 0.3f;
    auto pass =
        board.damaging->damageCellPositions(board.positions({{0, 0}, {1, 0}, {2, 0}}), DamageType::Combo,
                                            {.makeCarpet = {}, .withBlockDelay = true});
    board.engine.seconds(0.2);
    EXPECT_EQ(board.rows(), "R..\n");
    EXPECT_TRUE(board.session->isSomethingHappening());
    board.engine.seconds(0.2);
    EXPECT_EQ(board.rows(), "...\n");
}

TEST(BlockSetter, stacksNewBlocksFromTheOutsideIn) {
    struct Case {
        BlockSetter setter;
        const char* stack;
    } cases[] = {{{}, "red blue green "},
                 {{.setOnTop = true}, "blue green red "},
                 {{.removeOldBlocks = true, .silentDestroy = true}, "blue green "}};
    for (auto& [setter, expected] : cases) {
        TestBoard board("  R Y\n");
        // The list runs from the outside in, and null is skipped. By default the new blocks go
        // under the red one, with setOnTop over it.
        setter.setBlocks({board.createBlock("blueBlock"), nullptr, board.createBlock("greenBlock")},
                         board.at(0, 0));
        std::string stack;
        for (auto& block : board.at(0, 0).blockStack())
            stack += block->blockModel->view.substr(0, block->blockModel->view.find("Block")) + " ";
        EXPECT_EQ(stack, expected);
        EXPECT_FALSE(board.at(0, 0).isLock());
    }
}

TEST(BlockGenerationRule, takesTheColourOfWhatStoodThere) {
    TestBoard board("  R Y\n");
    // A yellow block stood in the second place, so yellow is taken from the two choices and not
    // the green listed first.
    BlockGenerationRule rule{{"iceBlock1"}, {"greenBlock", "yellowBlock"}};
    auto made = rule.createBlocks({board.block(0, 0), board.block(1, 0)});
    ASSERT_EQ(made.size(), 2);
    EXPECT_EQ(made[0]->blockModel->view, "iceBlock1");
    EXPECT_EQ(made[1]->blockModel->view, "yellowBlock");
    EXPECT_EQ(rule.createBlocks({board.block(0, 0)}).size(), 1);
}

}
