/*
 * Lets the game use boosts without a touch: they put blocks on the board, add moves or seconds,
 * mix the blocks or wait in a queue. A test starts a board, creates boosts with add() and sets
 * their fields; the switcher then tries to activate them and reports a use or a break, which the
 * fixture counts. The chosen places are checked through places(), whose first entry is the best
 * one. Charges and boosts taken along go through controllers of their own.
 */
#include "level/boosts/PlacingBoosts.h"
#include "core/registry/SceneManagerExtended.h"
#include "engine/base/Log.h"
#include "level/boosts/AccumulatableBoostController.h"
#include "level/boosts/BoostSwitcher.h"
#include "level/boosts/IngameRestoreBoost.h"
#include "level/boosts/StartBoostersQueueController.h"
#include "level/spare/BoostCellChecker.h"
#include "level/spare/ShuffleBoost.h"
#include "tests/support/PlayedBoard.h"

namespace game {

namespace {

// Boosts that the game uses by itself.
class PlacingBoostsTest : public testing::Test, public PlayedBoard {
protected:
    // The parent node is created on first use and shared by later boosts. It hangs on the current
    // session, so a test that calls start() again must set `node` to null before it adds another
    // boost.
    template<class T> Ref<T> add() {
        if (!node) node = SceneNode::create("Boosts", session->node());
        auto boost = SceneNode::create("Boost", node)->add<T>();
        boost->isAutoActivatedBoost = true;
        return boost;
    }
    // Needs `node`, so at least one add() must come first. The handlers add to counters that run
    // on through the whole test, even when a new switcher is made.
    void follow() {
        switcher = node->add<BoostSwitcher>();
        switcher->boostUsingEventHandler.add({switcher, [this](const Ref<Boost>&) { ++uses; }});
        switcher->boostBreakEvent.add({switcher, [this](const Ref<Boost>&) { ++breaks; }});
    }
    // Creates the switcher when there is none yet. A boost that breaks must leave no place locked
    // either, so the check applies to both outcomes.
    template<class T> void use(const Ref<T>& boost) {
        if (!switcher) follow();
        switcher->tryActivateBoost(boost);
        settle();
        EXPECT_TRUE(session->grid()->isAllCellPositionsUnlocked());
    }

    Ref<SceneNode> node;
    Ref<BoostSwitcher> switcher;
    // A boost that does its work raises `uses`, one that finds nothing to do raises `breaks`.
    int uses = 0, breaks = 0;
};

const char* rocket = "fireworkBlockView";

}

TEST_F(PlacingBoostsTest, threeBlocksLandOnThreePlacesAndCostNoMove) {
    start(plainRows + plainRows);
    auto boost = add<SetConcreteBlockGeneratorBoost>();
    boost->blockView = rocket;
    boost->blocksGenerate = 3;
    use(boost);
    EXPECT_EQ(count(rocket), 3);
    EXPECT_EQ(movesLeft(), 30);
    EXPECT_EQ(uses, 1);
}

TEST_F(PlacingBoostsTest, onlyPlainBlocksThatCanBeSwappedGiveWay) {
    start("  R # R G R\n  # # B R B\n");
    auto boost = add<SetConcreteBlockGeneratorBoost>();
    boost->blockView = rocket;
    auto places = boost->places();
    // Columns 2 to 4 in two rows. The single R at the upper left is left out because no neighbour
    // can be swapped with it.
    EXPECT_EQ(places.size(), 6u);
    EXPECT_TRUE(std::ranges::all_of(places, [](auto& place) { return place->globalCol > 1; }));
    // One more than the six places found, so the boost breaks and doesn't fill the six.
    boost->blocksGenerate = 7;
    use(boost);
    EXPECT_EQ(count(rocket), 0) << "all or nothing";
    EXPECT_EQ(std::pair(uses, breaks), std::pair(0, 1));
}

TEST_F(PlacingBoostsTest, theAuthorOfALevelSaysWhereTheyGo) {
    const char* more = "spawn: 3,2\nnoSpawn: 1-7,1\nhint: 0 \"x\" 1,2 2,2\nbelt: 6,1 6,2 7,2 7,1\n";
    for (int seed = 0; seed < 5; ++seed) {
        start(plainRows, more);
        node = nullptr;
        auto boost = add<SetConcreteBlockGeneratorBoostFiltered>();
        auto places = boost->places();
        // Of 14 places noSpawn takes the seven of the lower row, the hint takes columns 1 and 2 of
        // the upper one and the belt takes 6 and 7. Columns 3, 4 and 5 remain.
        ASSERT_EQ(places.size(), 3u) << "neither those that are kept free nor those of the hint or the belt";
        // The level's spawn line, 3,2 counted from 1, must come first in each of the five rounds,
        // so that luck can't pass the test.
        EXPECT_EQ(IntVector2(*places[0]), IntVector2(2, 1));
    }
}

TEST_F(PlacingBoostsTest, aFriendlyOneLandsBesideWhatTheGoalsAskFor) {
    start("  R G B Y R G B\n  B Y R G B Y R\n  R G B Y R G 1\n", "goals: bv_box1 1\n");
    auto boost = add<SetConcreteBlockGeneratorBoost>();
    boost->useFriendlyPlaceStrategy = true;
    // The box is at (6,0), so the best place has to be (5,0) or (6,1).
    auto best = boost->places().front();
    EXPECT_TRUE(best->isOrthogonalNeighbourOf(at(6, 0))) << best->debugCoordinatesString();
}

TEST_F(PlacingBoostsTest, aFriendlyBombLandsWhereItHitsMost) {
    std::string far = "  R G B Y R G B R G B Y 1\n  B Y R G B Y R B Y R G B\n",
                near = "  R 1 1 Y R G B R G B Y R\n  B 1 R G B Y R B Y R G B\n";
    for (int seed = 0; seed < 5; ++seed) {
        // Three boxes stand together at the lower left, two at the right edge, which makes the
        // five of the goal.
        start(far + far + near, "goals: bv_box1 5\n");
        node = nullptr;
        auto boost = add<SetConcreteBlockGeneratorBoost>();
        boost->blockView = "bigBombBlockView"; // two places far
        boost->useFriendlyPlaceStrategy = true;
        auto best = boost->places().front();
        // From column 3 a reach of two places still gets to column 1. Farther right the bomb would
        // miss boxes of the larger group.
        EXPECT_LE(best->globalCol, 3) << best->debugCoordinatesString();
    }
}

TEST_F(PlacingBoostsTest, aFriendlyBombKeepsAwayFromWhatItCannotHurt) {
    std::string lanterns = "  R L L Y R G B R G B Y R\n  B L R G B Y R B Y R G B\n",
                box = "  R G B Y R G B R G B Y 1\n  B Y R G B Y R B Y R G B\n";
    start(lanterns + box, "goals: lanternBlockView 3, bv_box1 1\nlegend: L = lanternBlockView\n");
    auto boost = add<SetConcreteBlockGeneratorBoost>();
    boost->blockView = "bigBombBlockView"; // two places far
    boost->useFriendlyPlaceStrategy = true;
    auto best = boost->places().front();
    // The box is in column 11 and the bomb reaches two places, so 9 is the lowest column that hits
    // it. The three lanterns at the left would win if they were counted.
    EXPECT_GE(best->globalCol, 9) << "nobody has lit them yet: " << best->debugCoordinatesString();
}

TEST_F(PlacingBoostsTest, whatIsThrownTwiceComesOneAfterTheOther) {
    start(plainRows + plainRows);
    auto boost = add<SetConcreteBlockGeneratorBoost>();
    boost->blockView = rocket;
    follow();
    for (int i = 0; i < 2; ++i) switcher->tryActivateBoost(boost);
    // Half of the first throw: the second request is already made but has to wait. Another two
    // durations are enough for both.
    engine.seconds(boost->boostUsingDuration() / 2);
    EXPECT_EQ(uses, 1);
    engine.seconds(boost->boostUsingDuration() * 2);
    EXPECT_EQ(uses, 2);
    EXPECT_EQ(count(rocket), 2);
}

TEST_F(PlacingBoostsTest, ofSeveralColoursThoseAreDrawnThatTheBoardHas) {
    start(plainRows);
    auto boost = add<SetConcreteBlocksGeneratorBoost>();
    // The board has no purple block, so red is the one that may be drawn.
    boost->blockViews = {"purpleBlock", "redBlock"};
    int reds = count("redBlock");
    use(boost);
    EXPECT_EQ(uses, 1);
    // Not strictly more, because the new red block may land on a red one.
    EXPECT_GE(count("redBlock"), reds);
    boost->blockViews = {"purpleBlock"};
    use(boost);
    EXPECT_EQ(breaks, 1) << "and none of them ends it";
    // The doubled w makes this a name that no block has. Taking any colour doesn't help then, and
    // the boost breaks a second time.
    boost->blockViews = {"bigBombBlockVieww"};
    boost->takesAnyColour = true;
    use(boost);
    EXPECT_EQ(breaks, 2) << "a block that nobody knows is none";
}

TEST_F(PlacingBoostsTest, aPlayerMayChooseThePlace) {
    start(plainRows);
    auto boost = add<SetConcreteBlockBoost>();
    boost->blockView = rocket;
    follow();
    switcher->tryActivateBoost(boost);
    // The touch goes straight to the boost, and the block has changed by the time the call
    // returns; settle() just lets the rest run out.
    boost->onTouchUp(at(2, 1));
    EXPECT_EQ(view(2, 1), rocket);
    settle();
}

TEST_F(PlacingBoostsTest, aDeveloperSeesAllLayersOfAPlace) {
    start("  R c B\n", "legend: c = bv_chain1 + redBlock\nground:\n  . i .\n");
    // The lines go from the slot up through the ground to the blocks, so the last two, 3 and 4,
    // are the blocks.
    auto lines = BoostCellChecker::describePlace(at(1, 0));
    ASSERT_EQ(lines.size(), 5u) << "the slot, two of the ground, two blocks";
    EXPECT_TRUE(lines[3].starts_with("Block | ")) << lines[3];
    EXPECT_TRUE(lines[4].starts_with("DecoratedBlock | ") && lines[4].find("redBlock") != lines[4].npos);
}

TEST_F(PlacingBoostsTest, movesAreGivenOrSecondsOrNothing) {
    // `given` is what movesLeft() must grow by; 0 means that the boost has to break instead.
    struct Case {
        const char *name, *level;
        int addAmount, addSeconds, given;
    };
    // The level decides which of the two amounts counts: one with moves takes 3 and ignores the
    // seconds, one with a clock takes 10 and ignores the moves. If the amount that counts is 0,
    // nothing is given. On a level with a clock movesLeft() stands for the seconds.
    for (auto& [name, level, moves, seconds, given] :
         {Case{"moves", "", 3, 10, 3}, Case{"the clock", "moves: 0\nseconds: 30\n", 3, 10, 10},
          Case{"moves only", "moves: 0\nseconds: 30\n", 3, 0, 0}, Case{"seconds only", "", 0, 10, 0}}) {
        SCOPED_TRACE(name);
        start(plainRows, level);
        // Each case starts a new session, so boosts and switcher must be made anew, and the breaks
        // of the case before must not count.
        node = nullptr, switcher = nullptr, breaks = 0;
        auto boost = add<BoostAddStep>();
        boost->addAmount = moves;
        boost->addSeconds = seconds;
        int before = movesLeft();
        follow();
        switcher->tryActivateBoost(boost);
        EXPECT_EQ(movesLeft(), before + given);
        EXPECT_EQ(breaks, given ? 0 : 1);
        auto fuse = add<BoostAddTntResource>();
        fuse->activate();
        EXPECT_EQ(movesLeft(), before + given) << "there is no keg";
        EXPECT_FALSE(fuse->isActive());
    }
}

TEST_F(PlacingBoostsTest, aMixMovesAllAndIsRefusedWhereNothingCanMove) {
    start(plainRows + plainRows);
    auto mix = add<ShuffleBoost>();
    auto colours = [&] { return std::pair(count("redBlock"), count("greenBlock")); };
    auto before = colours();
    std::string corner = view(0, 0);
    use(mix);
    // A mix moves blocks but creates and removes none, so the numbers per colour stay the same.
    EXPECT_EQ(colours(), before);
    EXPECT_EQ(uses, 1);

    start("  R x\n  x x\n");
    // Without this, use() would go on with the switcher of the session before.
    node = nullptr, switcher = nullptr;
    use(add<ShuffleBoost>());
    // The counters run on from the first board: the one use is the mix above, the one break is the
    // refusal here.
    EXPECT_EQ(std::pair(uses, breaks), std::pair(1, 1));
}

TEST_F(PlacingBoostsTest, eachChargeThrowsOneOnceTheBoardIsAtRest) {
    start(plainRows + plainRows);
    auto boost = add<SetConcreteBlockGeneratorBoost>();
    boost->blockView = "blackBombBlock"; // the level doesn't know it
    auto meter = node->add<AccumulatableBoostController>();
    meter->throwingBoost = boost;
    follow();
    // Three charges in one go, without a frame in between. None may be lost while the boost is
    // busy with an earlier one.
    for (int i = 0; i < 3; ++i) meter->spawnAmulet({});
    engine.seconds(3);
    EXPECT_EQ(count("blackBombBlock"), 3);
}

TEST_F(PlacingBoostsTest, aChargeThatComesWhileTheLevelIsLeftThrowsNothing) {
    start(plainRows + plainRows);
    auto meter = session->node()->add<AccumulatableBoostController>();
    meter->throwingBoost = add<SetConcreteBlockGeneratorBoost>();
    // A failure inside the controller would show up as a logged exception, so the listener turns
    // such a line into a test failure.
    Action<std::string, std::string, Log::Level> listener = [](const std::string& text, const std::string&,
                                                               Log::Level level) {
        if (level == Log::Level::Exception) ADD_FAILURE() << text;
    };
    Log::received.add(listener);
    // Leaving is announced before the charge comes; the second that follows gives a delayed throw
    // the time to go wrong.
    SceneManagerExtended::sceneLoadStarted.raise();
    meter->spawnAmulet({});
    engine.seconds(1);
    // The log outlives this test, so the listener has to be taken off again.
    Log::received.remove(listener);
}

TEST_F(PlacingBoostsTest, whatIsTakenAlongIsUsedInOrderBeforeThePlayerMayTouchTheBoard) {
    start(plainRows + plainRows);
    std::string order;
    std::vector<StartBoostersQueueController::BoostUsingSettings> queue;
    for (int weight : {0, 10, 5}) {
        auto boost = add<BoostAddStep>();
        boost->usingEventHandler.add(
            {boost, [&order, weight](const Ref<Boost>&) { order += std::to_string(weight) + " "; }});
        // The boost, how often it is used and its weight. The heaviest goes first, whatever the
        // order of adding.
        queue.push_back({boost, weight == 5 ? 2 : 1, weight});
    }
    auto impossible = add<BoostAddTntResource>();
    // Weight 3 puts it after 10 and 5 but before 0, so the boost with weight 0 is not reached.
    queue.push_back({impossible, 1, 3}); // ends the queue
    follow();
    session->node()->add<StartBoostersQueueController>()->addBoostsToQueue(queue);
    session->startStep.raise();
    // Early enough that nothing has been used, yet the player is already kept from the board.
    engine.seconds(0.4);
    EXPECT_EQ(order, "");
    EXPECT_FALSE(session->isUserInterventionAwaiting());
    engine.seconds(2);
    EXPECT_EQ(order, "10 5 5 ");
    EXPECT_TRUE(session->isUserInterventionAwaiting());
    // Three uses with three moves each, one of weight 10 and two of weight 5.
    EXPECT_EQ(movesLeft(), 30 + 9);
}

}
