/*
 * Special blocks are put into small boards and hit, fired or given moves, and the tests check what
 * they launch, clear, lock and count, and when. Many start a played board with one special block
 * in its middle row and read the outcome after it has settled. Effects take time, so launches are
 * timed from the last hit, and some tests stop after a number of frames or hold back the falling
 * of blocks to look at a state in between. The shark's test uses a bare board and raises the steps
 * itself.
 */
#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Time.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/blocks/obstacles/AdditionalStepsBlock.h"
#include "level/blocks/special/BigFireworkBlock.h"
#include "level/blocks/special/BucketBlock.h"
#include "level/blocks/special/SharkBlock.h"
#include "level/blocks/special/TNTBlock.h"
#include "level/generation/BlockSetter.h"
#include "level/goals/InGameResource.h"
#include "level/session/FMInGameCycleController.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"
#include "models/ingame/LevelText.h"
#include "tests/support/PlayedBoard.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class SpecialBlocksTest : public testing::Test, public PlayedBoard {
protected:
    void start(const std::string& board, const std::string& more = "") {
        PlayedBoard::start(board, more);
        effects = S::di<BonusEffects>();
        effects->projectileLaunched.add(
            {effects.get(), [this] { launches.push_back(Time::now() - hitTime); }});
    }
    void hit(int column, int row, DamageType type = DamageType::Elements) {
        // Time and list are reset before the hit itself, which may launch something at once. After
        // several hits only the launches since the last one remain.
        hitTime = Time::now();
        launches.clear();
        PlayedBoard::hit(column, row, type);
    }

    Ref<BonusEffects> effects;
    std::vector<double> launches; // seconds after the hit
    double hitTime = 0;
};

// Two rows of seven: a row put between two of these is row 2, and its middle block stands at (3,
// 2).
const std::string& plain = plainRows;

}

TEST_F(SpecialBlocksTest, threeRocketsLeaveABurstingBoxOneAfterTheOther) {
    start(plain + "  R G B f R G B\n" + plain, "legend: f = fireworkBlue\n");
    hit(3, 2);
    settle();
    ASSERT_EQ(launches.size(), 3u);
    double times[] = {0.1, 0.3, 0.7};
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(launches[i], times[i], 0.05);
}

TEST_F(SpecialBlocksTest, aBoxOfRandomColourTakesOneOfTheLevel) {
    // Eleven boxes of open colour share the three colours. A box that kept its random view would
    // show up too, since that name also begins with firework, and the sets would differ.
    start("  f R f G f B f\n  G f B f R f G\n  f B f R f G f\n",
          "colours: red green blue\nlegend: f = fireworkRandom\n");
    const std::set<std::string> colours{"fireworkRed", "fireworkGreen", "fireworkBlue"};
    std::set<std::string> views;
    for (auto& position : session->grid()->globalCellPositionList())
        if (auto view = position->block()->blockModel->view; view.starts_with("firework")) views.insert(view);
    EXPECT_EQ(views, colours);
}

TEST_F(SpecialBlocksTest, aFullBucketThrowsItsBlocksOverPlainOnesOnly) {
    start(plain + "  R # B k R # B\n" + plain, "legend: k = trv_bucket\n");
    ASSERT_EQ(count("purpleBlock"), 0);
    auto bucket = at(3, 2).block().as<BucketBlock>();
    EXPECT_EQ(bucket->movesToDrop(), 3);
    for (int i = 0; i < 3; ++i) hit(3, 2);
    settle();
    // Each hit empties the list, so the four launches all follow the third hit, the one that fills
    // the bucket.
    EXPECT_EQ(launches.size(), 4u);
    EXPECT_EQ(bucket->movesToDrop(), 3);
    EXPECT_EQ(count("trv_bucket"), 1);
    // Both rocks in the bucket's row still stand, and the bucket itself begins to count anew.
    EXPECT_EQ(count("rockBlockView3"), 2);
}

TEST(SharkBlockTest, takesMovesOnItsFourthStepAndThenEachThird) {
    TestBoard board("  R h B\n  G R Y\n", "legend: h = bv_shark\n");
    auto steps = std::make_shared<StepsInGameResourceModel>();
    steps->stepCount = 30;
    board.session->resources.push_back(std::make_shared<InGameResource>(steps));
    auto model = std::make_shared<SharkBlockModel>();
    model->type = "sharpBlock", model->lifeCount = -1;
    model->period = 3, model->stunDuration = 2, model->deltaStep = -1;
    auto shark = board.blocks->createBlock(model).as<SharkBlock>();
    board.block(1, 1)->destroySelf(true);
    board.at(1, 1).setBlock(shark);
    std::vector<int> bites;
    shark->bites.add({board.session.get(), [&] { bites.push_back(board.session->step); }});
    // This is the session's own counter, raised in the condition: it ends at 11, a step that is
    // not started.
    for (int& step = board.session->step; ++step <= 10;) {
        board.session->startStep.raise();
        board.session->startStep.raise(); // the board has come to rest again without a move
    }
    EXPECT_EQ(bites, (std::vector{4, 7, 10}));
    EXPECT_EQ(board.session->resources.front()->amount(), 27);

    shark->damage(DamageType::Match3); // the next step doesn't count either
    // Five steps less the two of the stun and the one that doesn't count leave two, and the
    // countdown goes from 3 to 1.
    for (int i = 0; i < 5; ++i) ++board.session->step, board.session->startStep.raise();
    EXPECT_EQ(shark->countdownValue(), 1);
}

TEST_F(SpecialBlocksTest, tntCountsMovesButNoBoosts) {
    start(plain + "  R G B t R G B\n" + plain, "legend: t = redTnt\ntnt: 3\n");
    auto tnt = at(3, 2).block().as<TNTBlock>();
    int explosions = 0;
    tnt->explodedEvent.add({session.get(), [&] { ++explosions; }});
    move();
    // Using a boost ends a step as well but must not shorten the fuse: 3 less the two moves is 1.
    session->finishStepEvent.raise(UserIntervention::boostUsing);
    move();
    EXPECT_EQ(explosions, 0);
    EXPECT_EQ(tnt->step(), 1);
    move();
    EXPECT_EQ(explosions, 1);
    auto moves = session->currentInGameResources().front();
    EXPECT_TRUE(moves->isEnded());
    // The burnt-out fuse stands at 0, so the 5 added is what it starts again with.
    moves->modifyAmount(5);
    EXPECT_EQ(tnt->step(), 5);
}

TEST_F(SpecialBlocksTest, tntThatItsLastMoveDestroysDoesNotExplode) {
    for (std::string bonus : {"fireworkBlockView", "bigBombBlockView", "blackBombBlock", "multicolorBlock"}) {
        start(plain + "  R G B t x R B\n" + plain, "legend: t = redTnt, x = " + bonus + "\ntnt: 1\n");
        // The multicolorBlock works by being swapped: traded with the red at (5, 2) it takes the
        // red TNT along. The others are fired where they stand, next to the TNT.
        if (bonus == "multicolorBlock")
            swap({4, 2}, {5, 2});
        else
            session->fire(&at(4, 2));
        settle();
        EXPECT_EQ(count("redTnt"), 0) << bonus;
        EXPECT_EQ(movesLeft(), 29) << bonus;
    }
}

TEST_F(SpecialBlocksTest, whatIsBoughtLengthensEveryFuse) {
    start(plain + "  R t B u R G B\n" + plain, "legend: t = redTnt, u = blueTnt\ntnt: 3\n");
    auto shorter = at(1, 2).block().as<TNTBlock>(), longer = at(3, 2).block().as<TNTBlock>();
    // The next move brings the fuses to 0 and 1. Then 5 more make 5 and 6, another move 4 and 5,
    // and the boost lifts the shorter to 9.
    shorter->setStep(1);
    longer->setStep(2);
    move();
    auto fuse = session->currentInGameResources().back();
    ASSERT_TRUE(fuse->isEnded());
    fuse->modifyAmount(5);
    EXPECT_EQ(shorter->step(), 5);
    EXPECT_EQ(longer->step(), 6);
    move();
    EXPECT_FALSE(fuse->isEnded());
    fuse->modifyAmount(5); // a boost, while none has gone off
    EXPECT_EQ(shorter->step(), 9);
}

TEST_F(SpecialBlocksTest, aSurpriseReleasesSoManyOfTheBlocksThatTheLevelNames) {
    start(plain + "  R G B s R G B\n" + plain,
          "legend: s = surpriseBlockView\nsurprise: 2-2 bigBombBlockView\n");
    hit(3, 2, DamageType::Match3);
    EXPECT_FALSE(session->isUserInterventionAwaiting());
    settle();
    EXPECT_EQ(launches.size(), 2u);
    EXPECT_EQ(count("bigBombBlockView"), 2);
}

TEST_F(SpecialBlocksTest, aTowelRollHitsItsRowAndColumnAndLaysCarpet) {
    start(plain + "  R G B t R G B\n" + plain,
          "legend: t = towelRollBlockView\nground:\n  c . . . . . .\n  . . . . . . .\n  . . . . . . .\n"
          "  . . . . . . .\n  . . . . . . .\n");
    hit(3, 2);
    settle();
    // The only carpet at the start lies at (0, 4), outside the row and the column that are hit,
    // yet the ends of both and their crossing must get some.
    for (IntVector2 end : {IntVector2{0, 2}, {6, 2}, {3, 0}, {3, 2}, {3, 4}})
        EXPECT_TRUE(at(end.x, end.y).containsCell("carpetCellView")) << end.toString();
    EXPECT_FALSE(at(0, 0).containsCell("carpetCellView"));
}

TEST_F(SpecialBlocksTest, aBigFireworkGoesOffWhenAllItsColoursAreLit) {
    start("  R G B Y R G B\n  B Y F f B Y R\n  R G b e R G B\n" + plain,
          "legend: F = bigFireworkTopLeft + bigFireworkBlockView_4, f = bigFireworkTopRight, "
          "b = bigFireworkBottomLeft, e = bigFireworkBottomRight\n"
          "ground:\n  . . . . . . .\n  . . . . . . .\n  . . . c . . .\n  . . . . . . .\n  . . . . . . .\n");
    // The upper left corner holds the firework itself under its first part, so it is the innermost
    // block at (2, 3).
    auto firework = at(2, 3).getLastDecoratedBlock().as<BigFireworkBlock>();
    ASSERT_TRUE(firework);
    ASSERT_TRUE(firework->isInitialized());
    // Puts a fresh block of the colour at (4, 3), beside the upper right part, and hits that
    // block, not the firework.
    auto hitBeside = [&](const char* colour, DamageType type) {
        auto& beside = at(4, 3);
        if (beside.block()) beside.block()->destroySelf(true);
        beside.setBlock(S::di<BlockFactoryController>()->createBlock(
            session->grid()->blockBank().getModelByView(colour)));
        hit(4, 3, type);
        engine.frames(60);
    };
    int left = firework->lifeCount;
    // Nothing may fall while the colours are being lit, or other blocks would drop into (4, 3)
    // between the hits.
    Lock still = session->collapseSolver()->pause();
    // A blast beside it lights nothing, the first match of red takes one life, and a second red
    // none, as that colour is lit already.
    hitBeside("redBlock", DamageType::Elements);
    EXPECT_EQ(firework->lifeCount, left);
    hitBeside("redBlock", DamageType::Match3);
    EXPECT_EQ(firework->lifeCount, left - 1);
    hitBeside("redBlock", DamageType::Match3);
    EXPECT_EQ(firework->lifeCount, left - 1);
    EXPECT_FALSE(firework->isLinkBitAvailable(256));

    std::vector<double> blasts;
    effects->blastStarted.add({effects.get(), [&] { blasts.push_back(Time::now()); }});
    hitBeside("greenBlock", DamageType::Match3);
    hitBeside("blueBlock", DamageType::Match3);
    hitBeside("purpleBlock", DamageType::Match3);
    double lit = hitTime;
    EXPECT_TRUE(at(2, 3).isLock() && at(3, 2).isLock());
    EXPECT_EQ(count("bigFireworkTopRight"), 1) << "it keeps its place until then";
    still.release();
    settle();
    EXPECT_EQ(count("bigFireworkTopRight"), 0);
    ASSERT_EQ(blasts.size(), 1u);
    EXPECT_NEAR(blasts[0] - lit, 1, 0.05);
    EXPECT_TRUE(at(0, 0).containsCell("carpetCellView")) << "a mat below one of its parts is enough";
}

TEST_F(SpecialBlocksTest, linesAndCrossesClearWhatStandsInTheirRowsAndColumns) {
    start(plain + "  R G B x R G B\n" + plain, "legend: x = redBlock, c = crossBlock, h = hStripBlock\n");
    for (auto& [view, isCross] : {std::pair("hStripBlock", false), std::pair("crossBlock", true)}) {
        auto& centre = at(3, 2);
        std::set<IntVector2> gone;
        // Each place is noted now, before anything falls, so the set tells where the blocks stood
        // when the line or cross went off.
        for (auto& position : session->grid()->globalCellPositionList())
            position->block()->destroyEventHandler.add(
                {session.get(), [&gone, place = IntVector2(*position)] { gone.insert(place); }});
        centre.block()->destroySelf(true);
        auto model = std::static_pointer_cast<BlockModel>(InGameModelsCollection::instance().getModel(view));
        centre.setBlock(S::di<BlockFactoryController>()->createBlock(model));
        hit(3, 2);
        engine.frames(40);
        EXPECT_TRUE(gone.contains({0, 2}) && gone.contains({6, 2}));
        // Both kinds clear their row to its ends; the ends of column 3 go only with the cross.
        EXPECT_EQ(gone.contains({3, 0}) && gone.contains({3, 4}), isCross);
        settle();
    }
}

TEST_F(SpecialBlocksTest, aVacuumHoldsItsSurroundingsUntilAllAreGone) {
    start(plain + "  R G B v R G B\n" + plain, "legend: v = blackBombBlock\n");
    std::map<IntVector2, double> gone;
    for (auto& position : session->grid()->globalCellPositionList())
        position->block()->destroyEventHandler.add(
            {session.get(),
             [&gone, this, place = IntVector2(*position)] { gone.emplace(place, Time::now() - hitTime); }});
    // With falling held back, blocks from outside can't drop into the square and mix up the places
    // noted above.
    Lock still = session->collapseSolver()->pause();
    hit(3, 2);
    engine.frames(30);
    // (1, 4) is a corner of the square of columns 1 to 5 and rows 0 to 4; (0, 2) lies just outside
    // it.
    EXPECT_TRUE(at(1, 4).isLock());
    EXPECT_FALSE(at(0, 2).isLock());
    engine.frames(64);
    EXPECT_EQ(gone.size(), 25u) << "five by five";
    for (auto& [place, seconds] : gone) EXPECT_NEAR(seconds, 1.1, 0.05);
    still.release();
    settle();
}

TEST_F(SpecialBlocksTest, aBombThrowsUpWhatStandsAboveItsCrater) {
    start(plain + "  R G B Y R G B\n  B Y 2 G B Y R\n" + plain +
              "  B Y R G B Y R\n  R G B Y R G B\n  B Y R b B Y R\n",
          "legend: b = bigBombBlockView\n");
    std::map<IntVector2, LifeRef<Block>> before;
    for (auto& position : session->grid()->globalCellPositionList()) before[*position] = position->block();
    auto height = [&](int column, int row) {
        return before[{column, row}]->node()->position().y - at(column, row).node()->position().y;
    };
    hit(3, 0);
    engine.frames(20);
    for (int column = 0; column < 7; ++column)
        for (int row = 3; row < 9; ++row) {
            // The crater is columns 1 to 5 of rows 0 to 2. What stands above flies up, but the box
            // at (2, 5) stays, and so does all above it in column 2, so there only rows 3 and 4
            // rise.
            bool isAbove = column >= 1 && column <= 5 && (column != 2 || row < 5); // a box there
            EXPECT_EQ(at(column, row).isLock(), isAbove) << column << ' ' << row;
            EXPECT_EQ(height(column, row) > 0.1f, isAbove) << column << ' ' << row;
        }
    settle();
    EXPECT_EQ(at(3, 0).block(), before[IntVector2(3, 3)]) << "it fell into the crater";
}

TEST_F(SpecialBlocksTest, aBlockOfMovesGivesThemAsItBurstsButNotWhenItIsTakenAway) {
    auto model = std::make_shared<AdditionalStepsBlockModel>();
    model->lifeCount = 1;
    model->stepsDelta = 3;
    // One life and one hit: the block is used up in either case, and only the silent flag decides
    // whether its 3 moves are added.
    auto burst = [&](bool isSilent) {
        auto block = SceneNode::create("Moves", session->node())->add<AdditionalStepsBlock>();
        block->setBlockModel(model);
        BlockSetter{.removeOldBlocks = true}.setBlocks({block}, at(1, 1));
        block->damage(DamageType::Elements, false, isSilent);
    };
    start(plainRows);
    burst(true);
    EXPECT_EQ(movesLeft(), 30);
    burst(false);
    EXPECT_EQ(movesLeft(), 33);
}

}
