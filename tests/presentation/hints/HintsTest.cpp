/*
 * Plays tiny levels made from text and checks the bubbles that guide a player: their order, what
 * they lock, how they are skipped, and which hints come from the game itself. A test calls start,
 * which builds the level, plays it and fetches session and controller; then it reads the message
 * with said, and moves on with answer, skip or a real swap. Two tests at the end need no hints:
 * one traces the outline around a match, the other counts the pixels of holes in a mask.
 */
#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Prefs.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Ui.h"
#include "level/blocks/bonus/BonusPlacer.h"
#include "level/boosts/BoostSwitcher.h"
#include "level/bubbles/BlobManager.h"
#include "level/bubbles/GameStateBlobs.h"
#include "level/session/IGameSceneLoader.h"
#include "models/ingame/LevelText.h"
#include "presentation/hints/CellPositionMoveHintManager.h"
#include "presentation/hints/HintBlobController.h"
#include "presentation/hints/RuxaInGameHintBlob.h"
#include "presentation/hints/UIBlobFactory.h"
#include "presentation/scene/LevelScene.h"
#include "presentation/spare/InGameUIMaskBuilder.h"
#include "tests/support/TestGame.h"
#include "ui/popups/IPopupManager.h"
#include "ui/widgets/ScrollSettingsPanel.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class HintsTest : public testing::Test {
protected:
    HintsTest() : engine(TestGame::withContent()) { Scenes::load("Level"); }

    // Until the player may move, or is told something.
    void start(const std::string& lines, const std::string& board = "  G B Y G B\n  R Y R G Y\n  Y R B Y G\n"
                                                                    "  G B Y G B\n") {
        std::vector<LevelText::Problem> errors;
        auto level = std::make_shared<LvlModel>(1, "1");
        // With 99 red blocks to collect, no test wins the level by accident. The lines of a test
        // go between this head and the board, so they can add hints but need a line break at their
        // end.
        level->setInGame(LevelText::read("name: Test\nmoves: 9\ngoals: redBlock 99\nspawn: 1,1\n"
                                         "colours: red green blue yellow\n" +
                                             lines + "board:\n" + board,
                                         errors));
        for (auto& error : errors) ADD_FAILURE() << error.line << ": " << error.text;
        // Added behind the hints of the text, so a test has to fill the list before it calls
        // start.
        std::ranges::copy(hints, std::back_inserter(level->inGame()->newHints));
        // The scene gets two frames to set itself up before it is asked to play.
        engine.frames(2);
        Scenes::find<LevelScene>()->play(level);
        session = Scenes::find<LevelScene>()->session();
        controller = S::di<HintBlobController>();
        engine.seconds(4);
    }
    Ref<InGameHintBlob> shown() { return Scenes::find<InGameHintBlob>(); }
    // Compares by key and not by the shown text, so the tests don't depend on the language. Empty
    // when no bubble is there.
    std::string said() { return shown() ? shown()->hintMessageLabel->key : ""; }
    void answer() {
        shown()->hide();
        engine.seconds(1);
    }
    // Unlike answer, this gives up the hints that would follow as well.
    void skip() {
        shown().as<RuxaInGameHintBlob>()->onSkipBtnClick();
        engine.seconds(1);
    }
    // Counts from 0 with the lowest row as 0, while the text of a level counts from 1: its 2,3 is
    // at(1, 2).
    Ref<CellPosition> at(int column, int row) {
        return session->grid()->globalGetCellPositionForced({column, row});
    }
    bool isOpen(int column, int row) { return !session->gridInputController()->isLock(*at(column, row)); }

    TestGame engine;
    std::vector<InGameHintNewModel> hints; // beside those of the text
    // Both belong to the game being played and are empty until start has run.
    Ref<FMInGameCycleController> session;
    Ref<HintBlobController> controller;
};

}

TEST_F(HintsTest, aHintLetsOnlyItsSwapBeMadeAndGoesWithIt) {
    // Before the bar stand the two places to swap, behind it those that are only lit. Swapping the
    // red at 2,2 with the yellow at 2,3 puts three reds in a row with 1,3 and 3,3.
    start("hint: 0 \"first\" 2,2 2,3 | 1,3 3,3\nhint: 1 \"second\"\n");
    ASSERT_EQ(said(), "first");
    EXPECT_TRUE(isOpen(1, 1) && isOpen(1, 2));
    // The first of these is lit as part of the match, yet it can't be moved; the other lies in the
    // dark.
    EXPECT_FALSE(isOpen(0, 2) || isOpen(4, 0));
    EXPECT_FALSE(controller->isAllHintsAlreadyDisplayed());
    ASSERT_TRUE(session->swap(at(1, 1), at(1, 2)));
    engine.seconds(8);
    ASSERT_EQ(said(), "second");
    // A hint without places holds up the game until it is answered, and the hint numbered 1 came
    // only after one move.
    EXPECT_FALSE(session->isUserInterventionAwaiting());
    answer();
    EXPECT_FALSE(shown());
    EXPECT_TRUE(isOpen(4, 0) && session->isUserInterventionAwaiting());
    EXPECT_TRUE(controller->isAllHintsAlreadyDisplayed());
}

TEST_F(HintsTest, aHintForABoostLightsItsButtonAndPointsAtIt) {
    start("hint: 0 \"hammer\" boost=boostHammer\n");
    ASSERT_EQ(said(), "hammer");
    auto& buttons = S::di<BoostSwitcher>()->buttonMap;
    auto hammer = std::ranges::find(
        buttons, "boostHammer", [](auto& one) -> auto& { return one.boost->skillModelName; });
    ASSERT_NE(hammer, buttons.end());
    // The button itself is moved to a higher layer, so it is compared by layer and not by a copy
    // of it.
    EXPECT_EQ(SceneNode::layerNamed("VexelUIAccent"), hammer->button->layer) << "above the dark";
    auto hand = shown().as<RuxaInGameHintBlob>()->finger;
    EXPECT_TRUE(hand->isShown());
    EXPECT_LT((hand->node()->position() - hammer->button->position()).xy().length(), 0.1f);
}

TEST_F(HintsTest, theSettingsStayShutWhileAllElseIsDark) {
    start("hint: 0 \"first\"\n");
    auto settings = Scenes::find<ScrollSettingsPanel>();
    settings->onButtonClick();
    EXPECT_FALSE(settings->panel->isActive());
    answer();
    settings->onButtonClick();
    EXPECT_TRUE(settings->panel->isActive());
    settings->hidePanel();
}

TEST_F(HintsTest, aPopupLiesAboveThem) {
    start("hint: 0 \"first\" 2,2 2,3 | 1,3 3,3\n");
    ASSERT_EQ(said(), "first");
    instantiate(Assets::load<SceneNode>("UiRoot"))->setActive(true);
    auto touched = [&] {
        // Presses where the bubble lies and tells whether the touch was caught by something inside
        // a hint. The frame in between lets the press be handled before it is released.
        Input::simulate().press(InputScript::locate(*shown()->bubble->node()));
        engine.frames(1);
        Input::simulate().release();
        return Ui::selected() ? Ui::selected()->inParents<InGameHintBlob>() : nullptr;
    };
    EXPECT_TRUE(touched());
    D::i<IPopupManager>()->openPopup("ExitPopup");
    engine.seconds(1);
    // Without this, the last check would also pass for a popup that never opened.
    ASSERT_TRUE(D::i<IPopupManager>()->activePopup());
    EXPECT_FALSE(touched());
}

TEST_F(HintsTest, whatCantBeDoneIsNotAskedFor) {
    // Place 2,2 holds a plain block, so there is nothing to fire. Swapping the green at 1,1 with
    // the blue at 2,1 lines up no three. Both are passed over without a bubble.
    start("hint: 0 \"no bonus\" 2,2\nhint: 0 \"no match\" 1,1 2,1\nhint: 0 \"last\"\n");
    EXPECT_EQ(said(), "last");
}

// As a server may send it.
TEST_F(HintsTest, aFaultyHintIsLeftOut) {
    InGameHintNewModel outside, unknown, good;
    // Column 40 lies far outside a board of five columns.
    outside.visibleCellPos = {{40, 2}};
    unknown.hintType = InGameHintNewModel::BoosterHint;
    unknown.boostIndex = 7;
    good.message = "good";
    hints = {outside, unknown, good};
    start("");
    EXPECT_EQ(said(), "good");
}

TEST_F(HintsTest, whoSkipsOneSeesNoMore) {
    // All four are due at once. The first two are answered one by one, but skipping the third
    // takes the fourth with it.
    start("hint: 0 \"first\"\nhint: 0 \"second\"\nhint: 0 \"third\" 2,2 2,3\nhint: 0 \"fourth\"\n");
    answer();
    answer();
    ASSERT_EQ(said(), "third");
    skip();
    EXPECT_FALSE(shown());
}

// Whoever taps its words has read enough, but not who aims at the board and misses a little.
TEST_F(HintsTest, aTapOnTheWordsSkipsThemWhereTheyMayBeSkipped) {
    const std::string asks = " 2,2 2,3 | 1,3 3,3\n";
    start("hint: 0 \"first\"" + asks + "hint: 0 \"second\"\nhint: 0 \"third\"" + asks +
          "hint: 1 \"fourth\"\n");
    auto tap = [&] {
        Input::simulate().tap(shown()->hintMessageLabel->node());
        engine.seconds(1);
    };
    // The first hint asks for a swap and can't be skipped yet, so a tap on its words changes
    // nothing.
    tap();
    ASSERT_EQ(said(), "first");
    answer();
    answer();
    ASSERT_EQ(said(), "third");
    Input::simulate().tap(at(1, 1)->node());
    engine.seconds(1);
    // The handler is called directly while the last touch was on the board: that alone must not
    // count as a tap on the words.
    shown().as<RuxaInGameHintBlob>()->clickOnHint();
    ASSERT_EQ(said(), "third");
    tap();
    EXPECT_FALSE(shown());
    // The skip also covers the fourth hint, although no move was made and it was not due yet.
    EXPECT_TRUE(controller->isAllHintsAlreadyDisplayed());
}

TEST_F(HintsTest, aLevelMayBringAPictureWithItsHints) {
    start("hint: 0 \"first\"\nhint: 0 \"second\" 2,2 2,3 | 1,3 3,3\n");
    // The next bubble is built from this blueprint, so it has to be changed before the first hint
    // is answered.
    auto asks = S::di<BlobManager>()->node()->child("Asks")->get<UIBlobFactory>();
    auto hint = asks->blobBlueprint->get<RuxaInGameHintBlob>();
    auto wide = SceneNode::create("Wide"), narrow = SceneNode::create("Narrow");
    // The entry with 1 must be chosen, and of its two nodes the latter, which is meant for a wide
    // window.
    hint->specialHints = {{2, narrow, narrow}, {1, narrow, wide}};
    hint->specialHintsParent = hint->bubble->node();
    answer();
    ASSERT_EQ(said(), "second");
    EXPECT_TRUE(shown()->bubble->node()->child("Wide"));
    EXPECT_FALSE(shown()->bubble->node()->child("Narrow"));
}

TEST_F(HintsTest, theFirstBonusOfEachKindIsExplainedOnce) {
    start("");
    EXPECT_FALSE(shown());
    // Lays a bonus into the lowest row and returns what is said about it, or nothing. Bonuses stay
    // on the board between calls, which the last check relies on.
    auto get = [&](int column, const char* bonus) {
        BonusPlacer::place(*at(column, 0), bonus);
        session->confirmActivityFor(0.1); // the board comes to rest anew
        engine.seconds(2);
        return said();
    };
    ASSERT_EQ(get(0, "fireworkBlockView"), "BombHintKey");
    EXPECT_TRUE(isOpen(0, 0) && isOpen(1, 0)) << "it may be tapped, or swapped";
    EXPECT_FALSE(isOpen(2, 0));
    skip();
    // A second firework away from the first is no news. The big bomb shares the message, yet it
    // counts as a kind of its own and is explained.
    EXPECT_EQ(get(2, "fireworkBlockView"), "");
    ASSERT_EQ(get(4, "bigBombBlockView"), "BombHintKey");
    skip();
    // Column 3 lies between the firework in column 2 and the big bomb in column 4.
    ASSERT_EQ(get(3, "fireworkBlockView"), "tr_combo") << "beside others";
}

TEST_F(HintsTest, theFirstRainbowBallIsSwappedForTheGoal) {
    // The goal asks for red. Around 1,1 lie yellow to the left and above, blue to the right, and
    // the only red below at 1,0, so just one swap fits.
    start("", "  G B Y G B\n  R Y R G Y\n  Y G B Y G\n  G R Y G B\n");
    BonusPlacer::place(*at(1, 1), "multicolorBlock");
    session->confirmActivityFor(0.1);
    engine.seconds(2);
    ASSERT_EQ(said(), "use_multicolor_tutorial");
    EXPECT_EQ(shown()->hint().unlockedCellPos, (std::vector<IntVector2>{{1, 1}, {1, 0}})) << "the red one";
    session->gridInputController()->doubleTapUsedEvent.add([](auto&) { ADD_FAILURE() << "fired alone"; });
    // Two quick taps would fire the ball by itself; while the hint asks for the swap, they must do
    // nothing.
    for (int i = 0; i < 2; ++i) {
        Input::simulate().tap(at(1, 1)->node());
        engine.frames(4);
    }
    ASSERT_TRUE(session->swap(at(1, 1), at(1, 0)));
    engine.seconds(2);
    EXPECT_FALSE(shown());
}

TEST_F(HintsTest, newsCountAsToldOnceTheyAreSeen) {
    start("hint: 0 \"first\"\n");
    // Asked for twice while another hint is on screen, it must wait its turn and still come only
    // once. It is marked as told when it appears, not when it is queued, so a player who leaves
    // before that hears it later.
    for (int i = 0; i < 2; ++i) controller->explainOnce("News", "news");
    EXPECT_FALSE(Prefs::has("News"));
    answer();
    ASSERT_EQ(said(), "news");
    EXPECT_TRUE(Prefs::has("News"));
    answer();
    EXPECT_FALSE(shown());
}

TEST_F(HintsTest, whoThinksForLongSeesAMatch) {
    start("");
    auto outline = S::di<CellPositionMoveHintManager>();
    engine.seconds(1.5);
    EXPECT_FALSE(outline->isShown());
    engine.seconds(2.5);
    EXPECT_TRUE(outline->isShown());
    auto& swap = session->availableShuffles()[0];
    ASSERT_TRUE(session->swap(swap.sourceCellPosition, swap.targetCellPosition));
    engine.frames(2);
    EXPECT_FALSE(outline->isShown());
}

TEST_F(HintsTest, fewMovesAreToldOnceAndAgainAfterThereWereMore) {
    start("");
    auto* moves = InGameResource::movesOf(session->currentInGameResources());
    auto few = S::di<BlobManager>()->node()->child("FewMoves")->get<BlobController>();
    auto isTold = [&](int left) {
        // The amount is changed by a difference: from 9 to 4 moves it is -5. The step is then
        // raised by hand, without a swap, so the number stays as it was set.
        moves->modifyAmount(left - moves->amount());
        session->startStep.raise();
        engine.seconds(0.5);
        bool isThere = bool(few->blob());
        // Time for the bubble to go, so that the next call doesn't find the old one.
        engine.seconds(3);
        return isThere;
    };
    EXPECT_FALSE(isTold(4));
    EXPECT_TRUE(isTold(3));
    EXPECT_FALSE(isTold(2));
    // Five moves bring up nothing, but they make the bubble ready for the next fall to three.
    EXPECT_FALSE(isTold(5));
    EXPECT_TRUE(isTold(3));
}

TEST_F(HintsTest, bubblesWaitBehindALoadingScreenAndEndWithTheLevel) {
    struct Loader : IGameSceneLoader {
        bool loads = true;
        bool loadLevel(std::shared_ptr<LvlModel>, bool) override { return false; }
        void loadLobby() override {}
        bool isLoading() const override { return loads; }
        std::shared_ptr<LvlModel> nextLevel() const override { return nullptr; }
    };
    auto loader = std::make_shared<Loader>();
    // Takes the place of the real loader, so that the test decides when loading ends.
    ComponentProvider::registerComponent<IGameSceneLoader>(loader);
    start("");
    auto node = SceneNode::create("Pause", session->node());
    auto words = node->add<UIBlobFactory>();
    words->blobBlueprint = Assets::load<SceneNode>("Widgets/Goals");
    auto paused = node->add<ConcreteInGameStateBlobController>();
    paused->blobFactory = words;
    paused->availablePrevInGameStates = {InGameState::resumed};
    paused->availableCurrentInGameState = {InGameState::paused};
    paused->waitForSceneLoader = true;
    // The controller gets a few frames to start, so that it sees the change from resumed to
    // paused.
    engine.frames(3);
    session->pause();
    engine.seconds(0.5);
    EXPECT_FALSE(paused->blob());
    loader->loads = false;
    engine.seconds(0.5);
    EXPECT_TRUE(paused->blob());
    session->finishGame();
    // No frame passes after finishGame: the bubble has to go in the same call.
    EXPECT_FALSE(paused->blob());
}

TEST(MoveHint, theOutlineLeadsOnceAroundTheMatch) {
    auto around = [](std::vector<IntVector2> places) {
        return CellPositionMoveHintManager::outline(places, {1, 1}, 0, 0.1f);
    };
    auto line = around({{4, 2}, {3, 2}, {5, 2}});
    // Each corner is cut into three points, and places in a straight line add none: 4 * 3 = 12.
    // The corner shape below has six corners and so 18 points.
    ASSERT_EQ(line.size(), 12u) << "four cut corners";
    auto [left, right] = std::ranges::minmax(line, {}, &Vec2::x);
    auto [low, high] = std::ranges::minmax(line, {}, &Vec2::y);
    // The line is relative to 4,2, the first place and here also the middle: three places of width
    // 1 reach from -1.5 to 1.5.
    EXPECT_FLOAT_EQ(left.x, -1.5f);
    EXPECT_FLOAT_EQ(right.x, 1.5f);
    EXPECT_FLOAT_EQ(low.y, -0.5f);
    EXPECT_FLOAT_EQ(high.y, 0.5f);
    EXPECT_EQ(around({{0, 0}, {1, 0}, {2, 0}, {0, 1}, {0, 2}}).size(), 18u) << "an inner corner, too";
    EXPECT_EQ(around({{0, 0}, {0, 1}, {5, 5}}).size(), 12u) << "what lies apart is left out";
}

TEST_F(HintsTest, masksHaveHolesThatLieWithinTheScreen) {
    using Hole = InGameUIMaskBuilder::Hole;
    // The edges come as left, top, right, bottom. 2,7,5,3 gives 3 * 4 = 12 pixels; with 2.5 on the
    // left, the width of 2.5 becomes 2, which gives 8. Holes beyond the texture, at its right or
    // upper edge, or without height are left out, while the left and lower edges may be touched,
    // as the last case shows.
    const struct {
        Hole hole;
        int pixels;
    } cases[] = {{{2, 7, 5, 3}, 12}, {{2.5f, 7, 5, 3}, 8}, // halves go to the even number
                 {{5, 7, 10, 3}, 0}, {{2, 8, 5, 3}, 0},    // these touch the right and the upper edge
                 {{-1, 7, 5, 3}, 0}, {{2, 3, 5, 3}, 0},    {{0, 1, 1, 0}, 1}};
    for (auto& [hole, pixels] : cases) {
        auto texture = InGameUIMaskBuilder::createTextureWithHoles({hole}, 10, 8, {0, 0, 0, 1}, {});
        EXPECT_EQ(std::ranges::count(texture->pixels(), Pixel{255, 255, 255, 255}), pixels) << hole.left;
    }
}

}
