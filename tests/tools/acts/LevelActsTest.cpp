/*
 * Plays typed acts against a running level and checks what they leave in the session: the level's
 * name, the moves and seconds, the goal, the board and the result. The session is asked for anew
 * after an act, because an act that begins a level puts another session in place. Boards drawn as
 * text go in through enter(), which waits until the board is idle, so a check never meets blocks
 * that still fall from the start. Where an act sets something moving, game time has to pass before
 * the check.
 */
#include "core/eventbus/GameEvents.h"
#include "engine/base/Error.h"
#include "goods/claims/PlayerWallet.h"
#include "level/Events.h"
#include "models/catalogue/LvlUserData.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "tests/tools/acts/LevelPlay.h"
#include "ui/popups/IPopupManager.h"

namespace game {

using LevelActsTest = LevelPlay;

TEST_F(LevelActsTest, leadFromWhereThePlayerIs) {
    // The order matters, for each act starts from the level that the one before it opened: next
    // from 1 gives 2, then 3, and previous goes back to 2. The last one shows that next after
    // buoys/4 stays among the buoys.
    const std::pair<const char*, const char*> ways[] = {
        {"level next", "1"}, // from the island: the one that the player would play
        {"level next", "2"}, {"level next", "3"},          {"level previous", "2"},   {"level again", "2"},
        {"level 21", "21"},  {"level buoys/4", "buoys/4"}, {"level next", "buoys/5"},
    };
    auto life = PlayerWallet::of("life");
    for (auto& [act, level] : ways) {
        // Taking away the whole balance leaves no life before each act, so a level must open even
        // for a player who has none.
        PlayerWallet::add("life", -life->balance());
        // "level again" opens a level of the same name, so only a different session proves that it
        // began anew.
        auto last = session();
        play(act);
        ASSERT_TRUE(session()) << act;
        EXPECT_NE(session(), last) << act;
        EXPECT_EQ(session()->currentLvl()->name(), level) << act;
    }
    for (auto* nowhere : {"level 0", "level nowhere", "level buoys/99", "targets 0"}) {
        EXPECT_THROW(play(nowhere), Error) << nowhere;
        EXPECT_EQ(session()->currentLvl()->name(), "buoys/5") << nowhere << " leaves the player where he is";
    }
    play("targets 21");
    game.seconds(1);
    auto window = D::i<IPopupManager>()->activePopup().as<LevelTargetsPopup>();
    ASSERT_TRUE(window);
    EXPECT_EQ(window->currentLevel()->name(), "21");
}

TEST_F(LevelActsTest, changeWhatIsLeftAndWhatIsAskedFor) {
    // This level starts with nine moves, 500 seconds and five red blocks to collect. The cases
    // build on one another: 9 + 5 = 14 moves, then "budgets" adds 100 to both amounts, and -103
    // leaves 11 and 497. A goal lowered by 100 stops at 1, not at zero or below.
    enter("  G B R B G B\n"
          "  B Y G R B Y\n"
          "  R R B Y R Y\n",
          "seconds: 500\n");
    const struct {
        const char* act;
        int moves, seconds, reds;
    } cases[] = {
        {"moves 5", 14, 500, 5},         {"budgets 100", 114, 600, 5},       {"budgets -103", 11, 497, 5},
        {"goal redBlock 3", 11, 497, 8}, {"goal redBlock -100", 11, 497, 1}, {"moves -10", 1, 497, 1},
    };
    for (auto& one : cases) {
        play(one.act);
        auto& budgets = session()->currentInGameResources();
        ASSERT_EQ(budgets.size(), 2u);
        EXPECT_EQ(budgets[0]->amount(), one.moves) << one.act;
        // The clock may run while the acts are played, so the seconds get some room; moves must
        // match exactly.
        EXPECT_NEAR(budgets[1]->amount(), one.seconds, 20) << one.act;
        EXPECT_EQ(session()->currentWinConditions().at(0)->requiredValue(), one.reds) << one.act;
    }
    // Green blocks lie on the board but are no goal of this level, so there is nothing to change.
    EXPECT_THROW(play("goal greenBlock 3"), Error);
}

TEST_F(LevelActsTest, whoLosesTheLastMoveOrMeetsTheGoalByAnActHasLostOrWon) {
    const char* board = "  G B R B G B\n"
                        "  B Y G R B Y\n"
                        "  R R B Y R Y\n";
    for (const char* budget : {"moves -30", "budgets -30"}) {
        enter(board);
        play(budget);
        game.seconds(2);
        EXPECT_EQ(session()->currentGameResult(), GameResult::loss) << budget;
    }
    enter(board);
    // Rows count from the bottom line of the picture. The blue block at 3,1 changes places with
    // the red one at 4,2, and the bottom row then begins with R R R.
    play("exchange 3,1 4,2"); // three red ones beside each other
    game.seconds(2);          // until they have flown to the goal's sign
    settle();
    // Three of five red blocks are collected by now. The act lowers the goal to 1, which is
    // already met, so the level must end without a move.
    play("goal redBlock -4");
    game.seconds(2);
    EXPECT_NE(session()->currentGameResult(), GameResult::unknown);
}

TEST_F(LevelActsTest, aChangedBoardGoesOn) {
    enter("  G B R B G B\n"
          "  B Y G R B Y\n"
          "  R R B Y R Y\n");
    play("put fireworkBlockView 1,3; put iceBlock1 6,3");
    EXPECT_EQ(view(1, 3), "fireworkBlockView");
    EXPECT_EQ(view(6, 3), "iceBlock1");
    ASSERT_TRUE(at(6, 3)->block()->decoratedBlock());
    // Ice covers the block that was in the cell and keeps it inside, so the blue one from the
    // picture's top right corner must still be there.
    EXPECT_EQ(at(6, 3)->block()->decoratedBlock()->blockModel->view, "blueBlock");
    play("exchange 3,1 4,2"); // three red ones beside each other
    game.seconds(2);          // until they have flown to the goal's sign
    settle();
    // Five less the three that were matched leaves two; fewer is allowed too, in case blocks that
    // fall in make a match of their own.
    EXPECT_LE(session()->currentWinConditions().at(0)->remaining(), 2);
    EXPECT_EQ(session()->currentStep(), 0) << "it is no move";
    EXPECT_EQ(session()->currentInGameResources().at(0)->amount(), 9);
    // An unknown block, a cell outside the six by three board, and column 0 where counting starts
    // at 1. The board must be idle afterwards, with nothing half done.
    for (auto* wrong : {"put nothing 1,1", "put redBlock 9,9", "exchange 1,1 0,1"})
        EXPECT_THROW(play(wrong), Error) << wrong;
    EXPECT_EQ(whyBoardIsBusy(), "");
    play("level again");
    settle();
    EXPECT_EQ(view(1, 3), "greenBlock") << "the board that it began with, not the one that ships";
    EXPECT_EQ(view(6, 3), "blueBlock");
}

TEST_F(LevelActsTest, anEndCountsOnce) {
    int won = 0, lost = 0;
    subscribe<LevelWon>(Action<LevelWon>([&won](const LevelWon&) { ++won; }));
    subscribe<LevelLost>(Action<LevelLost>([&lost](const LevelLost&) { ++lost; }));
    auto stars = PlayerWallet::of(PlayerWallet::starResource);
    int before = stars->value();
    // All three ends arrive in one go, so the second and third come when the level is already won.
    // One event and one star show that they add nothing.
    play("level 1; end won; end won; end won");
    game.seconds(3);
    EXPECT_EQ(won, 1);
    EXPECT_EQ(stars->value(), before + 1);
    play("level next; end lost; end lost"); // also past the window of the win
    game.seconds(3);
    EXPECT_EQ(session()->currentLvl()->name(), "2");
    EXPECT_EQ(won, 1);
    EXPECT_EQ(stars->value(), before + 1);
    EXPECT_FALSE(session()->currentLvl()->lvlUD()->isComplete());
}

}
