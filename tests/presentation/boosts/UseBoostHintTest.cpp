/*
 * Plays small written boards and checks when the hammer's button lights up to offer the winning
 * hit, and when it must stay dark. The fixture loads level 12 for each test; play then gives it a
 * new board, sets the number of hammers and runs frames until a move is awaited. Only after that
 * do the tests let time pass and look at the button. One test follows a single hint from its delay
 * until a swap ends it, the other sets a case where the hint is due against several near misses.
 */
#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Scenes.h"
#include "goods/claims/PlayerWallet.h"
#include "level/boosts/BoostSwitcher.h"
#include "level/session/IGameSceneLoader.h"
#include "models/ingame/LevelText.h"
#include "presentation/boosts/InGameUseBoostHintController.h"
#include "presentation/hints/CellPositionMoveHintManager.h"
#include "presentation/hints/SimplifiedHints.h"
#include "presentation/scene/LevelScene.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class UseBoostHintTest : public testing::Test {
protected:
    UseBoostHintTest() : game(TestGame::withContent()) {
        Scenes::load("Preloader");
        game.seconds(1.5);
        level = D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>("12");
        D::i<IGameSceneLoader>()->loadLevel(level);
        game.seconds(1);
        // These count as told already, so that no bubble about boxes or boots comes between the
        // board and the hammer's hint.
        for (auto* known : {"box", "boots"}) Assets::load<SimplifiedHints>("SimplifiedHints")->setHint(known);
    }

    // On a board without bonuses, with so many hammers, until the player may move.
    void play(int hammers, const std::string& lines, const std::string& lowest) {
        std::vector<LevelText::Problem> errors;
        level->setInGame(LevelText::read("name: Test\n" + lines +
                                             "\ncolours: red green blue yellow\nboard:\n"
                                             "  G B Y G B\n  R Y R G Y\n  Y R B Y G\n  " +
                                             lowest + "\n",
                                         errors));
        // FAIL leaves play at the first problem, so a board that could not be read is not played.
        for (auto& error : errors) FAIL() << error.line << ": " << error.text;
        // The wallet takes a difference, and its count lasts from one case to the next: with 1
        // hammer left and 0 wanted, -1 is added.
        PlayerWallet::add("boostHammer", hammers - PlayerWallet::of("boostHammer")->value());
        Scenes::find<LevelScene>()->play(level);
        auto session = Scenes::find<LevelScene>()->session();
        // At most 640 frames, which is ten seconds at 64 frames a second; the assertion after it
        // fails if the board has not come to rest by then.
        for (int i = 0; i < 64 * 10 && !session->isUserInterventionAwaiting(); ++i) game.frames(1);
        ASSERT_TRUE(session->isUserInterventionAwaiting());
    }
    bool isButtonLit() {
        auto boosts = S::di<BoostSwitcher>();
        auto hammer = boosts->boostFor("boostHammer");
        return std::ranges::find(boosts->buttonMap, hammer, &BoostSwitcher::Button::boost)
            ->button->get<BoostButton>()
            ->isSuggested;
    }

    TestGame game;
    std::shared_ptr<LvlModel> level;
};

}

TEST_F(UseBoostHintTest, whoNeedsOneMoreThingSeesWhereAHammerWouldWin) {
    play(1, "moves: 3\ngoals: bv_box1 1", "G B 1 Y B");
    game.seconds(1.5);
    EXPECT_FALSE(isButtonLit()) << "there is time to think";
    game.seconds(1);
    EXPECT_TRUE(isButtonLit());
    EXPECT_TRUE(S::di<CellPositionMoveHintManager>()->isShown());
    game.seconds(6);
    EXPECT_TRUE(isButtonLit()) << "no other hint takes its place";
    auto& swap = Scenes::find<LevelScene>()->session()->availableShuffles().at(0);
    Scenes::find<LevelScene>()->session()->swap(swap.sourceCellPosition, swap.targetCellPosition);
    game.seconds(0.5);
    EXPECT_FALSE(isButtonLit());
}

TEST_F(UseBoostHintTest, itKeepsQuietWhereOneHitDoesNotWin) {
    const struct {
        int hammers;
        const char *lines, *lowest;
        // Column and row of the expected target, both counted from 0 and the rows from the bottom:
        // the 1 in "G B 1 Y B" lies at 2,0. Empty where the button must stay dark.
        std::optional<IntVector2> place;
    } cases[] = {
        {1, "moves: 3\ngoals: bv_box1 1", "G B 1 Y B", IntVector2{2, 0}},
        {0, "moves: 3\ngoals: bv_box1 1", "G B 1 Y B", {}},
        {1, "moves: 4\ngoals: bv_box1 1", "G B 1 Y B", {}},
        {1, "moves: 3\ngoals: bv_box1 2", "G 1 1 Y B", {}},
        {1, "moves: 3\ngoals: bv_box1 1, redBlock 1", "G B 1 Y B", {}},
        {1, "moves: 3\ngoals: bv_box1 1", "G B 2 Y B", {}},
        // Boots can't be hit; they fall into their net once the block below is gone.
        {1, "moves: 3\ngoals: bv_thing1 1\nnet: 1-5,1 bv_thing1\nqueue: 1,4 bv_thing1", "G B R Y B", {}}};
    for (auto& [hammers, lines, lowest, place] : cases) {
        SCOPED_TRACE(std::string(lines) + ", " + lowest);
        play(hammers, lines, lowest);
        // Long enough for a hint that is due, as the other test finds the button dark after 1.5
        // seconds and lit after 2.5.
        game.seconds(2.5);
        EXPECT_EQ(isButtonLit(), place.has_value());
        if (!place) continue;
        auto target = Scenes::find<InGameUseBoostHintController>()->target();
        ASSERT_TRUE(target);
        EXPECT_EQ(IntVector2(*target), *place);
    }
}

}
