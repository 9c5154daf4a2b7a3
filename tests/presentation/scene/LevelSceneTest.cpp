/*
 * Checks what the player sees of a level: background, camera, frame, opening, goals and what flies
 * to the HUD. The fixture loads the Level scene directly and takes its session; tests then swap in
 * levels of their own through scene->play, after which the session has to be fetched again. Most
 * checks step the engine by fractions of a second and look at states halfway, so they depend on
 * how long openings and flights last. Others resize the window and compare positions on the
 * screen.
 */
#include "presentation/scene/LevelScene.h"

#include "core/i18n/Localization.h"
#include "core/log/DebugModel.h"
#include "engine/assets/Assets.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "level/blocks/bonus/BonusPlacer.h"
#include "models/ingame/LevelText.h"
#include "presentation/hud/GoalFlights.h"
#include "presentation/hud/GoalsBubble.h"
#include "tests/support/TestBoard.h"
#include "tests/support/TestGame.h"
#include "ui/view/ImmortalUI.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class LevelSceneTest : public testing::Test {
protected:
    LevelSceneTest() : engine(TestGame::withContent()) {
        // A static flag, set before the scene loads and set back by the destructor for the tests
        // that follow.
        DebugModel::disableHints = true;
        Scenes::load("Level");
        engine.frames(30);
        scene = Scenes::find<LevelScene>();
        session = scene->session();
    }
    ~LevelSceneTest() { DebugModel::disableHints = false; }
    // A level that one swap of its left column wins, once the goals were shown.
    void playThree(const std::string& goals) {
        // Builds a three by three level from text, with the goals put into it, and plays it. The
        // eight seconds let the opening and the goals pass, so the board accepts a swap
        // afterwards.
        auto level = std::make_shared<LvlModel>(18, "18");
        std::vector<LevelText::Problem> errors;
        level->setInGame(LevelText::read("name: Three\nmoves: 9\ngoals: " + goals +
                                             "\ncolours: red green blue\nboard:\n  B G B\n  R R G\n  G B R\n",
                                         errors));
        scene->play(level);
        session = scene->session();
        engine.seconds(8);
    }
    void win() {
        // Column 2 holds the last letter of each row, and row 0 is the lowest. Swapping its R with
        // the G above turns R R G into R R R.
        auto at = [&](int row) { return session->grid()->globalGetCellPositionForced({2, row}); };
        ASSERT_TRUE(session->swap(at(0), at(1)));
    }

    TestGame engine;
    Ref<LevelScene> scene;
    Ref<FMInGameCycleController> session;
};

}

TEST_F(LevelSceneTest, aLevelWhoseBackgroundCannotBeHadStandsBeforeTheKeptOne) {
    // Puts a background into the kept UI, which the spare picture can fall back on.
    SceneNode::create("Kept")->add<ImmortalUI>()->setBackGround(Texture::create(4, 4));
    auto spare = scene->background->spare->backGround;
    EXPECT_FALSE(spare->isEnabled());
    LvlModel level(18, "18");
    // A folder without pictures makes the loading fail, so the spare one must show. With the real
    // folder back, the next update has to hide it again.
    scene->background->backgrounds = "nowhere/";
    scene->background->updateBg(level);
    EXPECT_TRUE(spare->isEnabled() && spare->sprite);
    scene->background->backgrounds = "inGameBackgrounds/";
    scene->background->updateBg(level);
    EXPECT_FALSE(spare->isEnabled());
}

TEST_F(LevelSceneTest, theOctopusIsMetAtHome) {
    LvlModel level(75, "75");
    level.setInGame(TestBoard::shippedLevel(75));
    scene->background->updateBg(level);
    EXPECT_EQ(scene->background->currentBg()->name, "Den");
    // The model keeps its number 75 and gets the content of 74, which shows that the place is
    // chosen by what the level contains and not by its number.
    level.setInGame(TestBoard::shippedLevel(74));
    scene->background->updateBg(level);
    EXPECT_NE(scene->background->currentBg()->name, "Den");
}

TEST_F(LevelSceneTest, thePictureBehindTheBoardCoversEveryWindow) {
    for (Vec2 window : {Vec2(1280, 720), Vec2(700, 900), Vec2(2560, 1080)}) {
        Screen::resize(window, {{}, window}, 96);
        engine.frames(2);
        auto beach = scene->background->currentBg()->inChildren<SpriteRenderer>();
        // The corners lie half a size from the middle of the sprite. Taken to the screen, they
        // must reach the window's edges to within one pixel, whether the window is wide or tall.
        Vec2 half = beach->sprite->size() / 2;
        Vec2 low = Camera::main()->worldToScreen(beach->node()->toWorld(Vec3(-half))).xy();
        Vec2 high = Camera::main()->worldToScreen(beach->node()->toWorld(Vec3(half))).xy();
        EXPECT_TRUE(low.x < 1 && low.y < 1 && high.x > window.x - 1 && high.y > window.y - 1) << window.x;
    }
}

TEST_F(LevelSceneTest, theBoardStandsBesideTheHudInEveryWindow) {
    for (Vec2 window : {Vec2(1024, 768), Vec2(1280, 720), Vec2(2400, 1080), Vec2(640, 360)}) {
        Screen::resize(window, {{}, window}, 96);
        engine.frames(2);
        auto sector = session->grid()->currentSector().sectorRect();
        auto camera = Camera::main();
        Vec2 low = camera->worldToScreen(sector.min()).xy(), high = camera->worldToScreen(sector.max()).xy();
        auto panel = scene->hud->panel;
        // The right edge of the panel on the screen; the board has to begin beyond it.
        float hudEnd = camera->worldToScreen(panel->node()->toWorld(panel->rect().max())).x;
        EXPECT_GT(low.x, hudEnd) << window.x;
        EXPECT_GT(low.y, 0) << window.x;
        EXPECT_LT(high.x, window.x) << window.x;
        EXPECT_LT(high.y, window.y) << window.x;
        // In a window 720 high the sector must be taller than 432, so a board that merely fits by
        // being tiny fails.
        EXPECT_GT(high.y - low.y, window.y * 0.6f) << "as large as it fits, in " << window.x;
    }
}

TEST_F(LevelSceneTest, anEpisodeBeginsWithItsNameAndHasAFrameOfItsOwn) {
    auto cove = std::make_shared<EpisodeModel>(2, "Shipwreck Cove");
    // Plays a new level of the episode on the board that is already there. Without a level before
    // it, it counts as the start of the episode.
    auto play = [&](int number, const std::shared_ptr<LvlModel>& before) {
        auto level = std::make_shared<LvlModel>(number, std::to_string(number));
        level->setEpisode(cove);
        level->setPrevLvl(before);
        level->setInGame(session->currentLvl()->inGame());
        scene->play(level);
        session = scene->session();
        engine.seconds(1);
        return level;
    };
    auto sign = scene->opening->sign->node();
    auto first = play(16, nullptr);
    EXPECT_TRUE(sign->isActive());
    EXPECT_EQ(scene->opening->words->text, Localization::get("Shipwreck Cove"));
    EXPECT_EQ(scene->opening->hud->alpha, 0);
    // One second in, the board is still below the view and the HUD invisible; two seconds later
    // both are in place and the sign is gone.
    EXPECT_LT(session->node()->position().y, -5);
    engine.seconds(2);
    EXPECT_FALSE(sign->isActive());
    EXPECT_EQ(scene->opening->hud->alpha, 1);
    EXPECT_EQ(session->node()->position().y, 0);
    auto shown = session->node()->allInChildren<SpriteRenderer>();
    for (const char* piece : {"board/driftwood/border_top", "board/driftwood/cell_a"})
        EXPECT_TRUE(std::ranges::any_of(shown, [&](auto& picture) {
            return picture->sprite == Assets::load<Sprite>(piece);
        })) << piece;

    // Its predecessor belongs to the same episode, so neither the sign nor the hidden HUD may come
    // again.
    play(17, first);
    EXPECT_FALSE(sign->isActive());
    EXPECT_EQ(scene->opening->hud->alpha, 1);
}

TEST_F(LevelSceneTest, nobodyLeavesALevelThatIsWon) {
    playThree("redBlock 3");
    auto gear = scene->hud->node()->child("Pause")->child("Gear");
    EXPECT_TRUE(gear->isActive());
    win();
    engine.seconds(8);
    ASSERT_EQ(session->currentGameResult(), GameResult::win);
    // The gear opens the way out, so it has to go once the result is a win.
    EXPECT_FALSE(gear->isActive());
}

TEST_F(LevelSceneTest, theHandRestsWhileTheLastThatIsWantedFlies) {
    playThree("redBlock 2"); // the third one is too much
    auto goal = session->currentWinConditions()[0];
    win();
    engine.seconds(0.6);
    // The match is made but its blocks are still in the air: the goal isn't reached yet, and the
    // player may not move either. Two seconds after the swap they have landed and the sign is
    // ticked.
    EXPECT_FALSE(goal->checkOnWin());
    EXPECT_FALSE(session->isUserInterventionAwaiting());
    engine.seconds(1.4);
    EXPECT_TRUE(goal->checkOnWin());
    EXPECT_FALSE(goal->isFlying());
    EXPECT_TRUE(scene->hud->signOf(*goal)->tick->isActive());
}

TEST_F(LevelSceneTest, aLevelOfTwoSectorsIsShownBeforeItStarts) {
    auto level = std::make_shared<LvlModel>(18, "18");
    std::vector<LevelText::Problem> errors;
    // Two sectors, in columns 1 to 3 and 7 to 9. The changed gravity at 8,2 lies in the second
    // one, so its sign may be seen only there.
    level->setInGame(LevelText::read("name: Two\nmoves: 9\ngoals: bv_box1 2\ncolours: red green blue\n"
                                     "sectors: 1-3,1-3 1, 7-9,1-3 2\ngravity: 8,2 left\nboard:\n"
                                     "  o o o - - - o o o\n  o o o - - - o o o\n  o 1 o - - - o 1 o\n",
                                     errors));
    ASSERT_TRUE(errors.empty());
    scene->play(level);
    session = scene->session();
    auto inTheMiddle = [&](int sector) {
        Vec2 middle = session->grid()->sectors()[size_t(sector)].sectorRect().centre();
        // The sector counts as centred if its middle lies between 0.35 and 0.65 of the width.
        return std::abs(Camera::main()->worldToViewport(middle).x - 0.5f) < 0.15f;
    };
    // The camera begins at the last sector and needs about two seconds to reach the first, where
    // play starts.
    EXPECT_TRUE(inTheMiddle(1));
    EXPECT_EQ(session->currentInGameState(), InGameState::started);
    auto block = session->grid()->globalGetCellPositionForced({0, 0})->block()->view->node();
    // Looks every tenth of a second, as a block that shrinks for a moment would be missed by a
    // single check at the end.
    for (int i = 0; i < 20; ++i) {
        engine.seconds(0.1);
        EXPECT_EQ(block->localScale().x, 1) << "it doesn't vanish once it was seen";
    }
    EXPECT_TRUE(inTheMiddle(0));
    engine.seconds(0.25);
    ASSERT_TRUE(Scenes::find<GoalsBubble>());
    // A tap ends the showing of the goals early, and the game resumes at once.
    Input::simulate().tap(Vec2(640, 360));
    engine.seconds(0.3);
    EXPECT_EQ(session->currentInGameState(), InGameState::resumed) << "whoever has read the goals may begin";
    EXPECT_FALSE(Scenes::findByName("Way")) << "that of the other sector";

    session->grid()->goToNextSector();
    engine.seconds(0.5);
    EXPECT_EQ(session->currentInGameState(), InGameState::paused) << "on the way";
    engine.seconds(1);
    EXPECT_TRUE(inTheMiddle(1));
    EXPECT_TRUE(Scenes::findByName("Way"));
    EXPECT_TRUE(session->isUserInterventionAwaiting());
}

TEST_F(LevelSceneTest, goalsAreToldInWords) {
    Localization::set("wc_collect_template", "Collect {0} {1}");
    Localization::set("berry", "one;few;many");
    Localization::set("stones", "stones");
    // The last digit chooses the form: 1 takes the first, 2 to 4 the second, the rest the third.
    // Numbers ending in 11 to 14 take the third as well, so 21 is "one" but 112 is "many".
    for (auto [amount, form] : {std::pair(1, "one"),
                                {21, "one"},
                                {101, "one"},
                                {2, "few"},
                                {4, "few"},
                                {33, "few"},
                                {5, "many"},
                                {11, "many"},
                                {14, "many"},
                                {20, "many"},
                                {112, "many"}})
        EXPECT_EQ(GoalsBubble::text("berry", amount), "Collect " + std::to_string(amount) + " " + form);
    // A text without semicolons has a single form, used for any amount.
    EXPECT_EQ(GoalsBubble::text("stones", 1), "Collect 1 stones");
    // A template named after the thing itself goes before the common one.
    Localization::set("wc_stones_template", "Break {0} {1}");
    EXPECT_EQ(GoalsBubble::text("stones", 4), "Break 4 stones");
}

TEST_F(LevelSceneTest, whatFliesEndsAtItsPlaceOnTheHudAlsoWhenTheWindowChanges) {
    auto flights = scene->hud->node()->get<GoalFlights>();
    flights->minT = 1;
    flights->maxT = 2;
    Vec3 middle = session->grid()->currentSector().sectorRect().centre();
    // The middle of the board lies halfway between the shortest and the longest time. A start far
    // to the left would give less than the minimum and is held at 1.
    EXPECT_FLOAT_EQ(flights->getFlyingTime(middle), 1.5f);
    EXPECT_EQ(flights->getFlyingTime(middle - Vec3(99, 0, 0)), 1);

    auto flyer = SceneNode::create("Flyer", session->node())->add<SpriteRenderer>();
    flyer->sprite = Assets::load<Sprite>("blocks/red");
    flyer->node()->setPosition(middle);
    auto icon = scene->hud->signOf(*session->currentWinConditions()[0])->icon->node();
    bool hasLanded = false;
    flights->fly(flyer, session->currentWinConditions()[0]->targetViews()[0], [&] { hasLanded = true; });
    engine.seconds(1);
    // The flight takes 1.5 seconds, so the window changes on the way: at 1.4 it is still flying,
    // at 1.6 it has landed. It must end where the icon is now, not where it was at the start.
    Screen::resize({1024, 768}, {{}, {1024, 768}}, 96);
    engine.seconds(0.4);
    EXPECT_FALSE(hasLanded);
    engine.seconds(0.2);
    EXPECT_TRUE(hasLanded);
    EXPECT_LT((flyer->node()->position() - icon->position()).xy().length(), 0.001f);
}

TEST_F(LevelSceneTest, aGoalCountsWhatHasFlownToItsSign) {
    auto goal = session->currentWinConditions()[0];
    auto sign = scene->hud->signOf(*goal);
    ASSERT_TRUE(sign);
    int before = goal->remaining();
    Ref<CellPosition> target;
    for (auto& position : session->grid()->globalCellPositionList())
        if (position->containsBlock(goal->targetViews()[0])) target = position;
    // Taken before the damage, because the block leaves its cell then while its view flies on.
    auto view = target->block()->view;
    target->damage(DamageType::Match3);
    EXPECT_EQ(goal->remaining(), before) << "still on its way";
    engine.seconds(0.4);
    ASSERT_TRUE(view);
    // The HUD is to the left of the board, so a view on its way has a smaller x than its cell.
    EXPECT_LT(view->node()->inChildren<SpriteRenderer>()->node()->position().x, target->node()->position().x);
    engine.seconds(0.6);
    EXPECT_FALSE(view) << "it is in its pool again";
    // The goal goes down by one on landing and not when the block is hit, and the number on the
    // sign follows it.
    EXPECT_EQ(goal->remaining(), before - 1);
    EXPECT_EQ(sign->count->text, std::to_string(before - 1));
}

TEST_F(LevelSceneTest, theBoardIsBusyUntilANewBonusIsThere) {
    engine.seconds(4); // the goals are shown first
    ASSERT_FALSE(session->isSomethingHappening());
    BonusPlacer::place(*BonusPlacer::places(*session->grid())[0], "fireworkBlockView");
    // Shortly after the placing the bonus is still appearing and the board must say it is busy; a
    // second later it is quiet again.
    engine.seconds(0.125);
    EXPECT_TRUE(session->isSomethingHappening());
    engine.seconds(1);
    EXPECT_FALSE(session->isSomethingHappening());
}

}
