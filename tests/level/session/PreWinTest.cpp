/*
 * A board that one swap wins is played to its end, and the tests follow the show in which leftover
 * moves or seconds become bonuses, lines and coins. The result goes from unknown through preWin to
 * win, or straight to win where there is no show. At preWin the reward is already promised in
 * full, and at win it is compared with the coins that were earned on the way. The season, the
 * starting bonus, seconds instead of moves and the swap itself can be set before the board is
 * played.
 */
#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Time.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/blocks/bonus/BonusPlacer.h"
#include "level/spare/KDInGameCycleController.h"
#include "models/catalogue/SeasonModel.h"
#include "models/ingame/LevelText.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class PreWinTest : public testing::Test {
protected:
    // One swap wins it. A rocket stands on the board.
    template<class Session = FMInGameCycleController> void play(int moves, int seasonId, int multiplier = 1) {
        std::vector<LevelText::Problem> errors;
        std::shared_ptr<InGameModel> board = LevelText::read(
            "name: Test\ncolours: red green blue yellow\nlegend: f = " + bonus + "\ngoals: redBlock 3\n" +
                (seconds ? "seconds: " : "moves: ") + std::to_string(seconds ? seconds : moves + 1) +
                "\ngold: " + std::to_string(multiplier) +
                "\nboard:\n  f B G Y\n  G B Y B\n  R Y R G\n  G R B Y\n",
            errors);
        // A mistake in the board text fails the test with its line instead of passing silently.
        for (auto& error : errors) ADD_FAILURE() << error.line << ": " << error.text;
        season = std::make_shared<SeasonModel>(seasonId, "season");
        season->setIsMain(seasonId == mainSeason);
        episode = std::make_shared<EpisodeModel>(1, "episode");
        episode->setSeason(season);
        auto level = std::make_shared<LvlModel>(1, "1");
        level->setInGame(board);
        level->setEpisode(episode);
        session = SceneNode::create("Session")->add<Session>();
        engine.frames(1);
        session->loadBoard(level);
        // Listens before the game starts, so no coins are missed.
        session->preWin()->coinsEarned.add({session.get(), [this](Vec3, int coins) { earned += coins; }});
        session->startGame();
        session->resume();
        engine.frames(20);
        if (!isSwapped) return;
        auto& grid = *session->grid();
        // The last text line is row 0. The red at 1,0 goes up into R Y R and makes three in a row,
        // which is the whole goal.
        ASSERT_TRUE(
            session->swap(grid.globalGetCellPositionForced(1, 0), grid.globalGetCellPositionForced(1, 1)));
    }
    // Looks before each frame, so a short stay at preWin is noticed too. If the result is already
    // there, no frame runs.
    bool comesTo(GameResult result) {
        for (int i = 0; i < 64 * 60 && session->currentGameResult() != result; ++i) engine.frames(1);
        return session->currentGameResult() == result;
    }

    static constexpr int mainSeason = 1;
    engine::TestEngine engine;
    Ref<FMInGameCycleController> session;
    std::shared_ptr<SeasonModel> season;
    std::shared_ptr<EpisodeModel> episode;
    std::string bonus = "fireworkBlockView";
    int seconds = 0; // instead of moves
    bool isSwapped = true;
    int earned = 0;
};

constexpr int chests = RuxaPreWinExploder::chestSeason;

}

TEST_F(PreWinTest, movesThatAreLeftBecomeBonusesAndCoins) {
    play(10, chests);
    ASSERT_TRUE(comesTo(GameResult::preWin));
    int promised = session->preWin()->totalReward();
    // 110 for the level, 1 for the rocket and 3 for each of 10 moves: 141.
    EXPECT_EQ(promised, 110 + 1 + 10 * 3) << "the rocket, and a bonus for each move";
    ASSERT_TRUE(comesTo(GameResult::win));
    EXPECT_GE(earned, 1 + 10 * 3);
    // The promise is a lower limit. With 31 coins earned the reward stays at 141, with 40 it grows
    // to 150.
    EXPECT_EQ(session->preWin()->totalReward(), std::max(promised, 110 + earned));
    for (auto& position : session->grid()->currentSector().allCellPositionList())
        EXPECT_FALSE(position->containsBlock("fireworkBlockView")) << "all have gone off";
}

TEST_F(PreWinTest, aLevelThatIsWonAtRestHasItsShow) {
    isSwapped = false;
    play(10, chests);
    engine.seconds(3);
    // No swap was made and nothing moves, so the show has to begin from a resting board.
    session->win();
    ASSERT_TRUE(comesTo(GameResult::win));
    EXPECT_GE(earned, 10 * 3);
}

TEST_F(PreWinTest, theVeryFirstLevelEndsWithTheShow) {
    play(10, mainSeason);
    ASSERT_TRUE(comesTo(GameResult::preWin));
    // The main season starts from 55, where the season with chests starts from 110.
    EXPECT_EQ(session->preWin()->totalReward(), 55 + 1 + 10 * 3);
}

TEST_F(PreWinTest, theShowIsShortHoweverManyMovesAreLeft) {
    play(60, chests);
    int cashed = 0;
    session->preWin()->moveCashed.add({session.get(), [&](int coins) { cashed += coins; }});
    ASSERT_TRUE(comesTo(GameResult::preWin));
    double begin = Time::now();
    ASSERT_TRUE(comesTo(GameResult::win));
    // The board has 16 cells and the rocket holds one, so at most 15 moves find a place. The other
    // 45 are paid directly, at least 135 coins.
    EXPECT_GE(cashed, (60 - 15) * 3) << "what finds no room on the board";
    EXPECT_GE(session->preWin()->totalReward(), 110 + 60 * 3);
    EXPECT_LT(Time::now() - begin, 5.5 + 0.5) << "with the moment before it";
}

TEST_F(PreWinTest, aBonusThatComesDuringTheShowAddsToTheReward) {
    play(0, chests);
    ASSERT_TRUE(comesTo(GameResult::preWin));
    ASSERT_EQ(session->preWin()->totalReward(), 110 + 1);
    // The show is already running and its promise of 111 is fixed; the bomb placed now has to lift
    // the reward above it.
    engine.seconds(0.2);
    BonusPlacer::place(*session->grid()->globalGetCellPositionForced(3, 0), "bigTntBombBlockView");
    ASSERT_TRUE(comesTo(GameResult::win));
    EXPECT_GE(earned, 1 + 5);
    EXPECT_EQ(session->preWin()->totalReward(), 110 + earned);
}

TEST_F(PreWinTest, jellyBurstsBeforeTheNextPartOfTheBoard) {
    bonus = "jellyBlockView";
    play(10, chests);
    // The bonus stands first in the top line of the text, which is column 0, row 3.
    auto corner = session->grid()->globalGetCellPositionForced(0, 3);
    ASSERT_TRUE(corner->containsBlock(bonus));
    // Raised by hand, as this board has no further part to move on to.
    session->grid()->gridSectorIsGoingToChange.raise();
    EXPECT_FALSE(corner->containsBlock(bonus));
}

TEST_F(PreWinTest, theMovesLeftAreCountedDownWhileTheyBecomeBonuses) {
    play(10, chests);
    EXPECT_EQ(session->winStepCount(), 0);
    std::vector<int> counts;
    session->winStepCountChangeEventHandler.add(
        {session.get(), [&] { counts.push_back(session->winStepCount()); }});
    ASSERT_TRUE(comesTo(GameResult::win));
    // One event for each step, the full number first and 0 last, with none left out or told twice.
    EXPECT_EQ(counts, (std::vector{10, 9, 8, 7, 6, 5, 4, 3, 2, 1, 0}));
}

TEST_F(PreWinTest, aLevelMayEndWithoutTheShow) {
    for (bool isBuildForBots : {false, true}) {
        if (session) destroyNow(session->node());
        play(10, chests);
        // The first round switches the show off for its session, the second for the whole process.
        // Both arms are void, which the conditional needs.
        isBuildForBots ? void(DebugModel::disableInGameAutoComplete = true) : session->disablePreWin();
        EXPECT_TRUE(comesTo(GameResult::win));
        EXPECT_EQ(session->preWin()->totalReward(), 110);
        EXPECT_EQ(earned, 0);
        // The moves are still there, as no show has spent them.
        EXPECT_EQ(session->calcPreWinSteps(), 10);
    }
    // The flag is static and outlives the test, so it has to be put back for those that follow.
    DebugModel::disableInGameAutoComplete = false;
}

TEST_F(PreWinTest, aRainbowBallGoesOffAndPays) {
    bonus = "multicolorBlock";
    play(0, chests);
    ASSERT_TRUE(comesTo(GameResult::preWin));
    EXPECT_EQ(session->preWin()->totalReward(), 110 + 3);
    ASSERT_TRUE(comesTo(GameResult::win));
    EXPECT_GE(earned, 3);
}

TEST_F(PreWinTest, timeThatIsLeftBecomesBonusesAndCoins) {
    seconds = 64;
    play(0, chests);
    ASSERT_TRUE(comesTo(GameResult::preWin));
    // Each full five seconds make one bonus: anything from 60 to 64 left gives 12, and the promise
    // is 110 + 1 + 36 = 147.
    ASSERT_EQ(session->currentInGameResources()[0]->amount() / 5, 12);
    EXPECT_EQ(session->preWin()->totalReward(), 110 + 1 + 12 * 3);
    ASSERT_TRUE(comesTo(GameResult::win));
    EXPECT_GE(earned, 1 + 12 * 3);
    // Seconds that do not fill a whole five are used up as well.
    EXPECT_EQ(session->currentInGameResources()[0]->amount(), 0);
}

TEST_F(PreWinTest, bombsAmongTheBonusesForManySeconds) {
    // Pairs of bonuses and the bombs among them. The seconds are five times the first number: 200
    // seconds give 40 bonuses with 12 bombs, and 210 give no more bombs.
    for (auto [bonuses, bombs] : {std::pair{0, 0}, {1, 1}, {36, 10}, {39, 11}, {40, 12}, {42, 12}})
        EXPECT_EQ(RuxaPreWinGenerator::bonusesFor(5 * bonuses).bombs, bombs) << bonuses;
}

TEST_F(PreWinTest, movesMayBecomeLinesInstead) {
    play<KDInGameCycleController>(10, chests);
    ASSERT_TRUE(comesTo(GameResult::preWin));
    int blasts = 0;
    S::di<BonusEffects>()->lineBlastStarted.add({session.get(), [&](const Line&) { ++blasts; }});
    std::set<bool> ways; // all rows and columns are equally full
    // The choice between equal ways is random, so it is asked 64 times, which makes it very
    // unlikely that one way never turns up.
    for (int i = 0; i < 64; ++i)
        ways.insert(AutoCompleting::calcMagicCandyMap(*session->grid(), 1).at(0).isVertical);
    EXPECT_EQ(ways.size(), 2u);
    // Asks for far more lines than the four rows and four columns can take, to see where it stops.
    auto lines = AutoCompleting::calcMagicCandyMap(*session->grid(), 100);
    EXPECT_LE(lines.size(), 7u) << "no two in the same row or column";
    EXPECT_GE(lines.size(), 4u);
    ASSERT_TRUE(comesTo(GameResult::win));
    EXPECT_EQ(session->currentInGameResources()[0]->amount(), 0);
    EXPECT_GE(blasts, 6);
}

TEST_F(PreWinTest, somethingFliesAheadToEachLine) {
    play<KDInGameCycleController>(3, chests);
    std::vector<double> previews, lines;
    auto places = session->node()->get<AutoCompleting>();
    places->previewStarted.add({session.get(), [&] { previews.push_back(Time::now()); }});
    places->setAdditionalBlockEventHandler.add({session.get(), [&] { lines.push_back(Time::now()); }});
    ASSERT_TRUE(comesTo(GameResult::win));
    // Fatal, because the loop below reads three entries of each list.
    ASSERT_EQ(previews.size(), 3u);
    ASSERT_EQ(lines.size(), 3u);
    for (size_t i = 0; i < 3; ++i) {
        // Previews follow each other by 0.15 s and each line comes 0.6 s after its own. The third
        // preview starts at 0.3 s, before the first line arrives.
        EXPECT_NEAR(previews[i] - previews[0], 0.15 * double(i), 0.05);
        EXPECT_NEAR(lines[i] - previews[i], 0.6, 0.05);
    }
}

TEST_F(PreWinTest, whoSkipsTheLinesSeesNoMoreOfThem) {
    play<KDInGameCycleController>(10, chests);
    ASSERT_TRUE(comesTo(GameResult::preWin));
    auto lines = [&] {
        return std::ranges::count_if(session->grid()->globalCellPositionList(), [](auto& position) {
            // Cells may be empty during the show, so the block is tested first.
            return position->block() && position->block()->blockModel->type.ends_with("lineBlock");
        });
    };
    // Looks after each frame to stop at the very first line, before a second can join it.
    for (int i = 0; i < 64 * 10 && !lines(); ++i) engine.frames(1);
    ASSERT_EQ(lines(), 1);
    session->winToWin();
    engine.seconds(5);
    // The line that was there stays as it is, and none is added.
    EXPECT_EQ(lines(), 1);
}

TEST_F(PreWinTest, skippingTheShowPaysTheSame) {
    play(10, chests);
    ASSERT_TRUE(comesTo(GameResult::preWin));
    engine.seconds(0.5);
    session->winToWin();
    // The whole promise of 141 stands right after the skip, though the show had run for only half
    // a second.
    EXPECT_EQ(session->preWin()->totalReward(), 110 + 1 + 10 * 3);
    engine.seconds(5);
    EXPECT_EQ(session->currentGameResult(), GameResult::win);
    // Cells that the show had locked must be free again after the skip.
    EXPECT_TRUE(session->grid()->isAllCellPositionsUnlocked());
}

TEST_F(PreWinTest, theLargestMultiplierCounts) {
    play(0, chests, 2);
    // The level itself has 2. The larger of the two counts, giving 333, not their product, which
    // would give 666.
    session->preWin()->addMultiplier("event", 3);
    ASSERT_TRUE(comesTo(GameResult::preWin));
    EXPECT_EQ(session->preWin()->totalReward(), 3 * 111);
}

TEST_F(PreWinTest, levelsOfOtherSeasonsEndAtOnce) {
    // Season 2 is neither the main one nor the one with chests, so the ten moves left pay nothing.
    play(10, 2);
    ASSERT_TRUE(comesTo(GameResult::win));
    EXPECT_EQ(session->preWin()->totalReward(), 55);
    EXPECT_EQ(earned, 0);
}

}
