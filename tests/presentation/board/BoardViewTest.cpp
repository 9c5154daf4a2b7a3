/*
 * Plays small boards, written as text, through a session and checks what can be seen of them:
 * sprites, scales, turns, particles and which pieces are active. Most tests add a BoardView to the
 * session's node and only then load the board, then damage blocks, swap them or raise the
 * session's events, and let frames pass before they look. A few do without the BoardView and try a
 * single component. Row 0 is always the last line of a board's text, so at(0, 2) is the upper left
 * of three rows.
 */
#include "presentation/board/BoardView.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/scene/Scenes.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/board/BlockFactoryController.h"
#include "level/spare/TeleportExtraParams.h"
#include "models/ingame/LevelText.h"
#include "presentation/board/BombComboEffect.h"
#include "presentation/board/blocks/BlockViewWithCornersNBorders.h"
#include "presentation/board/blocks/BucketBlockView.h"
#include "presentation/board/cells/CellViewWithCornersAndBorders.h"
#include "presentation/looks/ElementLooks.h"
#include "presentation/looks/LevelSounds.h"
#include "presentation/spare/InGameViewItemPart.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class BoardViewTest : public testing::Test {
protected:
    // The session gets one frame after it is created, before a test loads a board into it.
    BoardViewTest() : engine(TestGame::withContent()) {
        session = SceneNode::create("Session")->add<FMInGameCycleController>();
        engine.frames(1);
    }
    // The text of a test follows four fixed lines, so it may begin with any further section, such
    // as legend or gravity. The wind is set on the model before loadBoard().
    void load(const std::string& board, int wind = 0) {
        std::vector<LevelText::Problem> errors;
        auto level = std::make_shared<LvlModel>(1, "1");
        level->setInGame(LevelText::read(
            "name: Test\nmoves: 9\ngoals: redBlock 99\ncolours: red green blue yellow\n" + board, errors));
        ASSERT_TRUE(errors.empty());
        level->inGame()->windAnimation = wind;
        session->loadBoard(level);
    }
    Ref<CellPosition> at(int column, int row) {
        return session->grid()->globalGetCellPositionForced({column, row});
    }
    // Takes the first sprite below the element's view. A template, because blocks and ground cells
    // both have a view but are different types.
    template<class Element> static std::string seen(const Element& element) {
        auto picture = element.view->node()->template inChildren<SpriteRenderer>();
        return picture->sprite->name;
    }

    TestGame engine;
    Ref<FMInGameCycleController> session;
};

}

TEST_F(BoardViewTest, everyBlockHasItsPicture) {
    session->node()->add<BoardView>();
    load("board:\n  R G B\n  G 3 Y\n  Y R x\n");
    EXPECT_EQ(seen(*at(0, 2)->block()), "red");
    EXPECT_EQ(seen(*at(1, 1)->block()), "box_3");
    // The chain is a block of its own around another one: block() gives the chain,
    // decoratedBlock() what it holds.
    EXPECT_EQ(seen(*at(2, 0)->block()), "chain_1");
    EXPECT_FALSE(seen(*at(2, 0)->block()->decoratedBlock()).empty()) << "there is something in the chain";
}

TEST_F(BoardViewTest, teleportsTurnWithGravityAndTheirPicturesSayWhereBlocksVanish) {
    session->node()->add<BoardView>();
    load("board:\n  R G B\n  G B Y\n  Y R G\nteleport: 1,1 > 3,3\ngravity: 1-3,1-3 left\n");
    // The text counts cells from 1, so its 1,1 is at(0, 0).
    auto entry = at(0, 0)->teleportIn;
    ASSERT_TRUE(entry && entry->view);
    auto picture = entry->view->node();
    auto point = SceneNode::create("Point", picture);
    // Added after loading but before the game starts, so the entry has to take over the point
    // while the game runs.
    picture->add<TeleportExtraParams>()->hideTransform = point;
    session->startGame();
    session->resume();
    engine.frames(3);
    EXPECT_EQ(entry->transformToHide, point);
    EXPECT_NE(picture->localEuler().z, 0);
}

TEST_F(BoardViewTest, whatIsFrozenLooksSmallerUntilTheIceIsGone) {
    session->node()->add<BoardView>();
    load("board:\n  R G B\n  G * Y\n  Y R G\n");
    engine.frames(3);
    auto frozen = at(1, 1)->block()->decoratedBlock();
    ASSERT_TRUE(frozen);
    // The lower bound matters too: what is frozen shrinks a little but must stay recognisable.
    EXPECT_LT(frozen->node()->localScale().x, 1);
    EXPECT_GT(frozen->node()->localScale().x, 0.5f);
}

TEST_F(BoardViewTest, aViewWithoutALookShowsThePictureOfItsName) {
    auto looks = ElementLooks::instance();
    ASSERT_TRUE(looks->find("turtle"));
    EXPECT_EQ(looks->find("turtle")->spriteFor(1)->name, "turtle");
    // A name that has neither a look nor a picture gives nothing instead of a substitute.
    EXPECT_FALSE(looks->find("simple cell 2"));
}

TEST_F(BoardViewTest, damageShowsTheNextStage) {
    session->node()->add<BoardView>();
    load("board:\n  R G B\n  G 3 Y\n  Y R G\nground:\n  j . .\n  . . .\n  . . .\n");
    // The block and the ground are told apart by what is damaged: the box loses a stage to
    // Elements, and a match on the upper left cell takes a stage from the ice under it.
    at(1, 1)->damage(DamageType::Elements);
    EXPECT_EQ(seen(*at(1, 1)->block()), "box_2");
    at(0, 2)->damage(DamageType::Match3);
    EXPECT_EQ(seen(*at(0, 2)->cells()[0]), "ice_1");
}

TEST_F(BoardViewTest, blocksOfAnAreaShowOnlyItsEdge) {
    load("board:\n  R G B\n  R R Y\n  Y B G\n");
    // Builds an area by hand and lets setView() choose the pieces for the block at that place. The
    // text shows outer corners, inner corners and half borders, x for an active piece. The
    // backgrounds are made as well but left out of the text.
    auto piecesOf = [&](Ref<CellPosition> place) {
        auto area = SceneNode::create("Area")->add<InGameViewItemPart>();
        auto make = [&](std::vector<Ref<SceneNode>>& pieces, int count) {
            for (int i = 0; i < count; ++i) pieces.push_back(SceneNode::create("Piece", area->node()));
        };
        make(area->innerCorners, 4);
        make(area->outerCorners, 4);
        make(area->halfBorders, 8);
        make(area->bgSprites, 4);
        make(area->bgCorners, 4);
        area->setView(*place->block());
        std::string seen;
        for (auto* pieces : {&area->outerCorners, &area->innerCorners, &area->halfBorders}) {
            for (auto& piece : *pieces) seen += piece->isActive() ? 'x' : '-';
            seen += ' ';
        }
        return seen;
    };
    // An L lies in the lower left: the piece at its bend has one round corner, and one turned inwards.
    EXPECT_EQ(piecesOf(at(0, 1)), "---x -x-- -x----x- ");
    // Corners run clockwise from the top left: the bend is round at the lower left, index 3, and
    // turned inwards at the upper right, index 1. The half borders fit a clockwise count from the
    // lower half of the left side, so 1 is that side's upper half and 6 the right half of the
    // bottom.
    EXPECT_EQ(piecesOf(at(0, 2)), "xx-- ---- x----x-- ");
    EXPECT_EQ(piecesOf(at(1, 1)), "-xx- ---- --x----x ");
    EXPECT_EQ(piecesOf(at(1, 2)), "xxxx ---- -------- ");
}

TEST_F(BoardViewTest, anAreaWithItsOwnPictureOfWhatItCoversHidesThat) {
    session->node()->add<BoardView>();
    load("legend: s = earthBlockView + emeraldBlockView\nboard:\n  R G B\n  R s Y\n  Y B G\n");
    // The block named first in the legend's sum lies outside and covers the second.
    auto sand = at(1, 1)->block(), amber = sand->decoratedBlock();
    auto isSeen = [](const LifeRef<Block>& block) {
        return block->view.as<BlockView>()->picture()->isEnabled();
    };
    EXPECT_TRUE(isSeen(amber));
    auto picture = Assets::load<Sprite>("blocks/rock_1");
    sand->view.as<BlockViewWithCornersNBorders>()->spriteViewMap = {{"emeraldBlockView", {picture}}};
    // The map was changed after the views were made, so they have to be chosen again.
    at(1, 1)->setBlockViews();
    engine.frames(2);
    EXPECT_FALSE(isSeen(amber));
    EXPECT_EQ(seen(*sand), "rock_1");
    // With the cover gone, the hidden picture has to be switched on again.
    sand->destroySelf();
    EXPECT_TRUE(isSeen(amber));
}

TEST_F(BoardViewTest, aCloudSwellsUntilItBlows) {
    session->node()->add<BoardView>();
    load("legend: c = bv_ghost\nboard:\n  R G B\n  R c Y\n  Y B G\n");
    // The picture is checked before each move ends, so the third moveFinished is the one that
    // takes the cloud back to its first stage.
    for (const char* picture : {"cloud_1", "cloud_2", "cloud_3", "cloud_1"}) {
        EXPECT_EQ(seen(*at(1, 1)->block()), picture);
        session->moveFinished.raise();
    }
}

TEST_F(BoardViewTest, theWindBlowsAlongGravityForAMoment) {
    session->node()->add<BoardView>();
    load("gravity: 1-3,1-3 left\nboard:\n  R G B\n  R G Y\n  Y B G\n", 1);
    auto opacity = [&] {
        // Includes inactive nodes, because the picture has to be found also while no wind blows.
        return at(1, 1)->windAnimator->node()->inChildren<SpriteRenderer>(Inactive::Include)->colour.a;
    };
    EXPECT_EQ(opacity(), 0);
    at(1, 1)->playWindAnimation();
    engine.seconds(0.2);
    EXPECT_GT(opacity(), 0.4f);
    // Left gravity turns the animation by 180 degrees.
    EXPECT_NEAR(at(1, 1)->windAnimator->node()->localEuler().z, 180, 0.1);
    engine.seconds(0.5);
    EXPECT_EQ(opacity(), 0);
}

TEST_F(BoardViewTest, aBlockBurstsUnlessItIsTakenAwaySilently) {
    auto board = session->node()->add<BoardView>();
    load("board:\n  R G B\n  G B Y\n  Y R G\n");
    auto particles = [&] {
        int count = 0;
        for (auto& emitter : session->node()->allInChildren<Particles>()) count += emitter->count();
        return count;
    };
    // Counted before anything is destroyed. The silent block gives its view back at once, the
    // other one keeps it while it bursts, so the number falls by one each time but at different
    // moments.
    int views = board->livingViews();
    at(0, 0)->block()->destroySelf(true);
    EXPECT_EQ(board->livingViews(), views - 1);
    engine.frames(1);
    EXPECT_EQ(particles(), 0);

    at(0, 1)->block()->destroySelf();
    engine.frames(1);
    EXPECT_GT(particles(), 5);
    EXPECT_EQ(board->livingViews(), views - 1) << "it says farewell";
    engine.seconds(1);
    EXPECT_EQ(board->livingViews(), views - 2);
    EXPECT_EQ(particles(), 0);
}

TEST_F(BoardViewTest, aBlockLandsFlatAlongItsFallAndRisesAgain) {
    for (auto [gravity, isUpright] :
         {std::pair(GravityDir::Down, true), std::pair(GravityDir::Left, false)}) {
        // Each pass works with a session of its own, which is destroyed at once at its end, so no
        // block of the first direction is left in the second.
        session = SceneNode::create("Session")->add<FMInGameCycleController>();
        session->node()->add<BoardView>();
        load("board:\n  R G B\n  G B Y\n  Y R G\n");
        at(1, 1)->gravityDir = gravity;
        auto block = at(1, 1)->block();
        auto picture = block->view->node()->inChildren<SpriteRenderer>()->node();
        block->onFall();
        block->onFell();
        engine.seconds(0.07);
        Vec3 flat = picture->localScale();
        // The picture is squashed along the fall and widened across it: for Down y shrinks and x
        // grows, for Left the other way round.
        EXPECT_LT(isUpright ? flat.y : flat.x, 0.95f);
        EXPECT_GT(isUpright ? flat.x : flat.y, 1.03f);
        engine.seconds(0.3);
        // Compared exactly, as any remainder would add up over many falls.
        EXPECT_EQ(picture->localScale(), Vec3(1, 1, 1));
        EXPECT_EQ(picture->localPosition(), Vec3());
        destroyNow(session->node());
    }
}

TEST_F(BoardViewTest, aSwappedBonusDrawsATrailAlsoWhenItIsSwappedAgainAtOnce) {
    session->node()->add<BoardView>();
    load("legend: f = fireworkBlockView\nboard:\n  R G B\n  G f Y\n  Y R G\n");
    auto bonus = at(1, 1)->block();
    bonus->onShuffleStarted();
    engine.seconds(0.2);
    auto trail = bonus->view->node()->inChildren<BlockTrail>();
    ASSERT_TRUE(trail);
    bonus->onShuffleEnded();
    // Stops 0.1 seconds before the trail would go back to its pool: its particles have died but it
    // still belongs to the bonus.
    engine.seconds(trail->destroyDelay - 0.1);
    EXPECT_EQ(trail->node()->get<Particles>()->count(), 0);
    bonus->onShuffleStarted();
    // The delay of the first swap would run out 0.1 seconds into this one. Half a second goes well
    // past that, so particles now prove that the old delay was called off.
    engine.seconds(0.5);
    EXPECT_GT(trail->node()->get<Particles>()->count(), 3);
    bonus->onShuffleEnded();
    engine.seconds(trail->destroyDelay + 0.1);
    EXPECT_FALSE(trail->node()->isActive()) << "it is in its pool again";
}

TEST_F(BoardViewTest, aThousandBlocksLeaveNoPictureBehind) {
    auto view = session->node()->add<BoardView>();
    load("board:\n  R G B\n  G B Y\n  Y R G\n");
    size_t before = size_t(view->livingViews());
    auto model = session->grid()->blockBank().getModelByView("redBlock");
    for (int i = 0; i < 20; ++i) {
        std::vector<LifeRef<Block>> blocks;
        for (int j = 0; j < 50; ++j) blocks.push_back(S::di<BlockFactoryController>()->createBlock(model));
        // The blocks only get a position to belong to; they are not put into the cell.
        for (auto& block : blocks) block->cellPosition = at(0, 0);
        // Mixes both ways of going: 17 of the 50 are destroyed silently, the other 33 with their
        // farewell.
        for (size_t j = 0; j < blocks.size(); ++j) blocks[j]->destroySelf(j % 3 == 0);
        engine.seconds(0.4);
    }
    EXPECT_EQ(size_t(view->livingViews()), before);
    // Counts the pooled views too. Twenty rounds of 50 blocks may add no more than one round's
    // worth, so views have to be used again.
    EXPECT_LE(session->node()->allInChildren<AbstractBlockView>(Inactive::Include).size(), before + 50)
        << "they are used again";
}

TEST_F(BoardViewTest, whatHasBecomeABonusLeavesNoPictureBesideItsPlace) {
    session->node()->add<BoardView>();
    load("board:\n  G Y G Y G\n  B B R B B\n  Y G B G Y\n");
    session->startGame();
    session->resume();
    engine.seconds(1);
    // The swap brings the blue block up between two pairs of blue ones, which makes a row of five.
    ASSERT_TRUE(session->swap(at(2, 1), at(2, 0)));
    engine.seconds(3);
    // A view's local position is its distance from the cell it belongs to, so a picture that
    // stopped on its way to the new bonus would show here.
    for (auto& position : session->grid()->currentSector().allCellPositionList())
        EXPECT_LT(position->block()->view->node()->localPosition().length(), 0.01f);
}

TEST_F(BoardViewTest, bombsOfOneSeriesAreCountedAtTheUpperEdge) {
    session->node()->add<BoardView>();
    load("legend: a = bigBombBlockView\nboard:\n  a a a\n  G B R\n");
    auto counter = Scenes::find<BombComboEffect>();
    auto picture = counter->comboPicturePlace;
    auto goOff = [&](int column) {
        // Only raises the event the counter listens to. The bombs stay on the board, so the same
        // one can go off again.
        S::di<BonusEffects>()->preDestroyStarted.raise(at(column, 1)->block().as<MagicCandyBlock>());
    };
    goOff(0);
    engine.frames(64 * 2); // too long
    // Too late for the first series, so this is the first bomb of a new one, and one bomb alone
    // shows nothing.
    goOff(1);
    EXPECT_FALSE(picture->isEnabled());
    goOff(2);
    EXPECT_TRUE(picture->isEnabled());
    EXPECT_EQ(picture->sprite, counter->comboPicture[0]);
    // Eleven bombs in all, more than there are pictures for; the last picture stays.
    for (int i = 0; i < 9; ++i) goOff(0);
    EXPECT_EQ(picture->sprite, counter->comboPicture.back());
    EXPECT_GT(picture->node()->position().y, at(0, 1)->node()->position().y);
    engine.frames(64 * 2);
    EXPECT_FALSE(picture->isEnabled());
}

TEST_F(BoardViewTest, whatLeansTowardsABurningFuseStandsStraightAfterIt) {
    session->node()->add<BoardView>();
    load("legend: a = bigTntBombBlockView\nboard:\n  R a B\n  G B R\n");
    S::di<BonusEffects>()->preDestroyStarted.raise(at(1, 1)->block().as<MagicCandyBlock>());
    auto picture = at(0, 1)->block()->view->node();
    // The left neighbour leans to the right, towards the fuse, after a few frames. 64 frames later
    // it must be back at exactly 0.
    engine.frames(5);
    EXPECT_GT(picture->localPosition().x, 0.01f);
    engine.frames(64);
    EXPECT_EQ(picture->localPosition().x, 0);
}

TEST_F(BoardViewTest, aChosenBombLightsUpWhatItWouldTake) {
    session->node()->add<BoardView>();
    load("legend: a = bigBombBlockView\nboard:\n  R G B G R\n  G B a R G\n  B R G B Y\n");
    auto bomb = at(2, 1)->block();
    auto lights = [&] {
        return std::ranges::count_if(session->node()->allInChildren<SpriteRenderer>(), [](auto& picture) {
            return picture->sprite && picture->sprite->name == "light";
        });
    };
    // Focus that comes and goes within one frame must not light anything up.
    bomb->onFocusIn(); // as a hit does
    bomb->onFocusOut();
    engine.frames(2);
    EXPECT_EQ(lights(), 0);
    bomb->onFocusIn();
    engine.frames(2);
    // The board has 15 cells and the bomb reaches all but its own.
    EXPECT_EQ(lights(), 14);
    bomb->onFocusOut();
    engine.frames(2);
    EXPECT_EQ(lights(), 0);
}

TEST_F(BoardViewTest, theMelodyOfMatchesRisesUntilTheBoardWasQuiet) {
    load("board:\n  B G B\n  R R G\n  G B R\n  R G B\n");
    session->startGame();
    session->resume();
    engine.seconds(1);
    auto sounds = session->node()->add<LevelSounds>();
    auto match = [&] { session->onBeforeDestroyBlockChains.raise({at(0, 0), at(1, 0), at(2, 0)}); };
    // One match more than there are notes, to show that the melody stays on the last note and
    // doesn't start again.
    for (int note = 1; note <= LevelSounds::notes + 1; ++note) {
        match();
        EXPECT_EQ(sounds->note(), std::min(note, LevelSounds::notes));
        // Between the matches the board is busy for 0.3 seconds and a swap begins; neither may
        // break the melody. Only the longer quiet after the loop does.
        session->confirmActivityFor(0.3);
        session->shuffleStarted.raise(at(0, 0), at(0, 1), false);
        engine.seconds(0.5);
    }
    engine.seconds(1);
    match();
    EXPECT_EQ(sounds->note(), 1);
}

TEST_F(BoardViewTest, aBucketShinesMoreWithEachHitAndBeginsAfreshWhenItHasThrown) {
    session->node()->add<BoardView>();
    load("legend: k = trv_bucket\nboard:\n  B G B\n  R k G\n  G B R\n");
    auto bucket = at(1, 1)->block();
    auto view = bucket->view.as<BucketBlockView>();
    auto shining = [&] { return std::ranges::count_if(view->rays, &SceneNode::isActive); };
    EXPECT_EQ(shining(), 2);
    // Two rays shine at rest and each hit adds one. The third hit makes the bucket throw, and a
    // second later it is back at two.
    for (int rays : {3, 4, 5}) {
        bucket->damage(DamageType::Elements);
        EXPECT_EQ(shining(), rays);
    }
    engine.seconds(1);
    EXPECT_EQ(shining(), 2);
}

TEST_F(BoardViewTest, aFreeTurtleTurnsUprightWhereItLies) {
    session->node()->add<BoardView>();
    load("bears: 1 2x1\nboard:\n  B G\nground:\n  i i\n");
    auto view = session->grid()->nonGridCells.at(0)->view;
    auto picture = view->node()->inChildren<SpriteRenderer>()->node();
    Vec3 middle = (at(0, 0)->node()->position() + at(1, 0)->node()->position()) * 0.5f;
    // remainder() brings the angle into -180 to 180, so 270 counts as -90 and gives 90: a quarter
    // turn either way reads the same.
    auto turn = [&] { return std::abs(std::remainder(picture->localEuler().z, 360.f)); };
    EXPECT_NEAR(turn(), 90, 0.1f);
    // The turtle covers both cells, so the ice has to go from both before it is free.
    for (int column : {0, 1}) at(column, 0)->damage(DamageType::Elements);
    engine.seconds(0.2);
    EXPECT_LT(turn(), 80);
    EXPECT_GT(turn(), 10);
    engine.seconds(0.3);
    EXPECT_NEAR(turn(), 0, 0.1f);
    // It turns about its own middle, which lies between the two cells, and must not wander off
    // while doing so.
    EXPECT_LT((picture->position() - middle).length(), 0.01f);
}

TEST_F(BoardViewTest, aKegBlowsUpAloneAndComesBackWithMoreMoves) {
    session->node()->add<BoardView>();
    // With tnt: 1 a single move uses up the keg's resource, which is the first of the session's.
    load("legend: t = redTnt\ntnt: 1\nboard:\n  B G B\n  R R G\n  G B R\n  t G B\n");
    session->startGame();
    session->resume();
    engine.seconds(1);
    auto keg = at(0, 0)->block();
    auto picture = keg->view->node()->inChildren<SpriteRenderer>()->node();
    // Puts the red block beside the two others in the third row, a match that doesn't touch the
    // keg in the lower left corner.
    ASSERT_TRUE(session->swap(at(2, 1), at(2, 2)));
    engine.seconds(0.9);
    EXPECT_TRUE(picture->isActive()) << "it waits for the board to rest";
    // Waits for the resource to run out, but for 120 frames at most, as the falling blocks take a
    // varying time.
    for (int i = 0; i < 120 && !session->currentInGameResources()[0]->isEnded(); ++i) engine.frames(1);
    engine.seconds(0.4);
    EXPECT_FALSE(picture->isActive());
    EXPECT_EQ(session->currentGameResult(), GameResult::unknown) << "it is seen before the level is lost";
    EXPECT_TRUE(at(1, 0)->containsBlock("greenBlock")) << "its neighbour";
    engine.seconds(2);
    ASSERT_EQ(session->currentGameResult(), GameResult::preLoss);
    // The resource had run down to 0, so 5 more is also what the keg shows when it comes back.
    session->currentInGameResources()[0]->modifyAmount(5);
    EXPECT_TRUE(picture->isActive());
    EXPECT_EQ(keg->view->node()->inChildren<WorldText>()->text, "5");
}

TEST_F(BoardViewTest, aMatOfSeveralCellsHasEdgesOnlyWhereItEnds) {
    session->node()->add<BoardView>();
    load("ground:\n  c c . .\n  c c . .\n  c . . c\nboard:\n  R G B R\n  G B R G\n  B R G B\n");
    engine.frames(2);
    // Borders from the top on, then outer and inner corners from the top left on, all clockwise.
    auto shown = [&](int column, int row) {
        std::string text;
        auto view = at(column, row)->cells()[0]->view.as<CellViewWithCornersAndBorders>();
        for (auto* pieces : {&view->borders, &view->outerCorners, &view->innerCorners}) {
            for (auto& piece : *pieces) text += piece->isActive() ? '1' : '0';
            text += ' ';
        }
        return text;
    };
    // Borders read top, right, bottom, left. A single cell has all four and all outer corners.
    EXPECT_EQ(shown(3, 0), "1111 1111 0000 ") << "alone";
    EXPECT_EQ(shown(0, 2), "1001 1000 0000 ") << "the upper left of the square";
    // Neighbours above, to the right and below leave only the left border. The cell diagonally to
    // the lower right is empty, hence the inner corner at index 2.
    EXPECT_EQ(shown(0, 1), "0001 0000 0010 ") << "the mat turns around its lower right corner";

    // Fills just that empty cell, so the inner corner of its diagonal neighbour has to vanish
    // while the left border stays.
    at(1, 0)->tryGenerateCarpet();
    engine.frames(2);
    EXPECT_EQ(shown(0, 1), "0001 0000 0000 ");
}

}
