/*
 * Arms boosts on a played board, touches places and compares what the board shows afterwards with
 * what the boost promised. The usual path is start(), take() to create and arm a tool, touch() to
 * use it and settle() to let the board come to rest before it is read. The later tests walk
 * through the shipped levels and use chance, checking that lit places and affected places agree
 * and that no mix of boosts leaves places locked.
 */
#include "engine/base/Random.h"
#include "level/boosts/BoostCrossDamager.h"
#include "level/boosts/BoostSwapper.h"
#include "level/boosts/BoostSwitcher.h"
#include "level/boosts/DamagingBoosts.h"
#include "level/boosts/IngameRestoreBoost.h"
#include "level/boosts/PlacingBoosts.h"
#include "level/spare/BoostSwap.h"
#include "tests/support/PlayedBoard.h"
#include "tests/support/TestBoard.h"

namespace game {

namespace {

// Read once when the program starts. The variable merely has to exist: an empty value or 0 turns
// this on as well.
const bool everyPlace = std::getenv("EVERY_PLACE");

class BoostsTest : public testing::Test, public PlayedBoard {
protected:
    // Needs a started session, whose node becomes the parent. Each call creates a new node and a
    // new switcher, so `switcher` belongs to the latest call.
    template<class T> Ref<T> take() {
        auto node = SceneNode::create("Boosts", session->node());
        auto boost = node->add<T>();
        switcher = node->add<BoostSwitcher>();
        EXPECT_TRUE(switcher->activateBoost(boost));
        return boost;
    }
    // A tap in its two halves: the place is entered, then the controller reports the release over
    // it. A release beside the board is reported with nullptr instead.
    void touch(CellPosition& position) {
        position.onTouchEnter();
        session->gridInputController()->pointerReleased.raise(&position);
    }
    Ref<BoostSwitcher> switcher;
};

}

TEST_F(BoostsTest, aHammerTakesTheChainOnlyAndCostsNoMove) {
    start("  R G B\n  c B R\n  B R G\n", "legend: c = bv_chain1 + redBlock\n");
    auto hammer = take<BoostHammer>();
    touch(at(0, 1));
    settle();
    EXPECT_EQ(view(0, 1), "redBlock");
    // A level text without a moves line starts with 30 moves, so 30 means that the hit was free.
    EXPECT_EQ(movesLeft(), 30);
    EXPECT_FALSE(hammer->isActive());
}

TEST_F(BoostsTest, aToolThatHitsNothingIsPutAwayAndNotUsed) {
    start("  R G B\n  t B R\n  B R G\n", "legend: t = bv_thing2\n");
    auto hammer = take<BoostHammer>();
    int uses = 0;
    // The switcher's event counts real uses; a touch that puts the tool away without hitting
    // anything must not raise it.
    switcher->boostUsingEventHandler.add({switcher, [&](const Ref<Boost>&) { ++uses; }});
    touch(at(0, 1));
    EXPECT_FALSE(hammer->isActive());
    EXPECT_EQ(uses, 0);
    EXPECT_TRUE(session->isUserInterventionAwaiting());
}

TEST_F(BoostsTest, aHammerBringsTheMatAndSparesWhatLiesTooFarFromIt) {
    start("  R G B Y\n  G B R G\n  B R G R\n", "goals: make carpetCellView 9\nlegend: m = "
                                               "carpetCellView\nground:\n  m . . .\n  . . . .\n  . . . .\n");
    auto hammer = take<BoostHammer>();
    int refusals = 0;
    hammer->refused.add({hammer.get(), [&] { ++refusals; }});
    // The mat lies at (0,2), three columns and two rows from here, so the hammer refuses.
    touch(at(3, 0));
    EXPECT_EQ(refusals, 1);
    // Armed again for the second touch, which goes to the direct neighbour of the mat and must not
    // be refused.
    EXPECT_TRUE(switcher->activateBoost(hammer));
    touch(at(1, 2));
    settle();
    EXPECT_EQ(refusals, 1);
    EXPECT_TRUE(at(1, 2).containsCell("carpetCellView"));
}

TEST_F(BoostsTest, onlyAPulledToolGoesBackWhenItIsLetGoBesideTheBoard) {
    start(plainRows);
    auto hammer = take<BoostHammer>();
    auto& released = session->gridInputController()->pointerReleased;
    released.raise(nullptr);
    EXPECT_TRUE(hammer->isActive()) << "that was the tap on its button";
    // The same release beside the board now counts as dropping the tool, because it was pulled out
    // and not tapped.
    hammer->isPulled = true;
    released.raise(nullptr);
    EXPECT_FALSE(hammer->isActive());
}

TEST_F(BoostsTest, aGloveSwapsNeighboursWithoutAMatchAndChoosesAnewBehindAWall) {
    start(plainRows + plainRows, "wall: 1,1 right\n");
    std::string left = view(1, 0), right = view(2, 0);
    auto glove = take<BoostSwapper>();
    touch(at(0, 0));
    touch(at(1, 0));
    // The wall stands on the right side of (0,0), so these two can't be swapped. The second place
    // becomes the new first choice, and the next touch swaps it with (2,0).
    EXPECT_EQ(glove->selectedCellPosition(), Ref<CellPosition>(&at(1, 0)));
    touch(at(2, 0));
    settle();
    EXPECT_EQ(view(1, 0), right);
    EXPECT_EQ(view(2, 0), left);
    EXPECT_EQ(movesLeft(), 30);
}

TEST_F(BoostsTest, aRakeLeavesNoPlaceLocked) {
    start("  k G B Y R G B\n  B Y R G B Y R\n  R G B Y R G B\n  B 1 R G 1 Y R\n",
          "legend: k = rockBlockView3\n");
    take<BoostCrossDamager>();
    touch(at(1, 0));
    settle();
    EXPECT_EQ(count("bv_box1"), 0);
    // The boxes at (1,0) and (4,0) both lie in the touched row. The rock at (0,3) is in neither
    // that row nor column 1 and must survive.
    EXPECT_EQ(count("rockBlockView3"), 1);
    EXPECT_TRUE(session->grid()->isAllCellPositionsUnlocked());
}

TEST_F(BoostsTest, eachKindHitsItsOwnPlaces) {
    // Seven columns and five rows, with (3,2) in the very middle, so that the edge cuts nothing
    // off the shapes counted below.
    start(plainRows + plainRows + "  R G B Y R G B\n");
    auto node = SceneNode::create("Boosts", session->node());
    // Hides the inherited count(), which is why the number of equal blocks is asked for with the
    // class name further down.
    auto count = [&](const LocalBoost& boost) { return int(boost.getTargetCellPositions(at(3, 2)).size()); };
    EXPECT_EQ(count(*node->add<BoostGun>()), 9);
    // A full row and a full column share the place in the middle, which must be listed once: 11
    // places.
    EXPECT_EQ(count(*node->add<BoostBurst>()), 7 + 5 - 1);
    // The square of radius 2 without its four corners, 21 places.
    EXPECT_EQ(count(*node->add<BoostAreaDamager>()), 25 - 4);
    int sameColour = PlayedBoard::count(view(3, 2));
    EXPECT_EQ(count(*node->add<MulticolorBoost>()), sameColour);
    EXPECT_EQ(count(*node->add<BoostColorRush>()), sameColour);
}

TEST_F(BoostsTest, twoBlocksFarApartChangePlacesOnceThePlayerMeansIt) {
    start(plainRows + plainRows);
    auto boost = take<BoostSwap>();
    boost->asksFirst = true;
    std::string first = view(0, 0), second = view(5, 3);
    touch(at(0, 0));
    touch(at(5, 3));
    // With asksFirst set, the second touch just completes the pair. The blocks change places
    // inside confirm(), so no settle() is needed before reading them.
    EXPECT_EQ(view(0, 0), first);
    boost->confirm();
    EXPECT_EQ(view(0, 0), second);
    EXPECT_EQ(view(5, 3), first);
}

// On every board that ships, each tool once at a place that chance chooses; --gtest_random_seed chooses others, and with
// EVERY_PLACE=1 each is tried.
TEST_F(BoostsTest, whatIsLitIsHit) {
    // Seeded from the test program's own seed, so a run with the same seed draws the same places.
    Random chance(uint64_t(testing::UnitTest::GetInstance()->random_seed()) + 1);
    // Stops at the first number that has no level, so the shipped levels must be numbered from 1
    // without a gap.
    for (int number = 1; auto level = TestBoard::shippedLevel(number); ++number)
        for (bool isRake : {false, true})
            for (size_t next = 0, count = 1; next < count; ++next) {
                start(level);
                auto tool = isRake ? Ref<LocalBoost>(take<BoostCrossDamager>())
                                   : Ref<LocalBoost>(take<BoostHammer>());
                auto& places = session->grid()->currentSector().allCellPositionList();
                // The number of places is known only once the level has started, so the loop
                // begins with one round and is lengthened here.
                if (everyPlace) count = places.size();
                CellPosition& place =
                    *places[everyPlace ? next : size_t(chance.range(0, int(places.size())))];
                // Asked before the touch, since the hit changes the board and with it the answer.
                auto lit = tool->getTargetCellPositions(place);
                CellPositions hit;
                session->damagingManager()->onBeforeDamage.add(
                    {tool, [&](const CellPositions& positions, DamageType type) {
                         // Blocks that are set off by the tool may damage places beyond the lit
                         // ones; damage of another type is left out of the comparison.
                         if (type == DamageType::Boost)
                             hit.insert(hit.end(), positions.begin(), positions.end());
                     }});
                bool isOver = false;
                tool->actionCompleteEvent.add({tool, [&](const Ref<Boost>&) { isOver = true; }});
                touch(place);
                // Waits for the tool to finish, at most 192 frames. Where nothing is lit it must
                // not finish, and the loop runs to its end.
                for (int i = 0; i < 64 * 3 && !isOver; ++i) engine.frames(1);
                SCOPED_TRACE("level " + std::to_string(number) + ", " + place.debugCoordinatesString());
                EXPECT_EQ(isOver, !lit.empty());
                // Compared in both directions: nothing is hit that was not lit, and what was lit
                // but not hit must be a place that can't be damaged.
                for (auto& position : hit) EXPECT_TRUE(std::ranges::count(lit, position));
                for (auto& position : lit)
                    EXPECT_TRUE(std::ranges::count(hit, position) || !position->isDamageable());
            }
}

// The glove lights those that it may change with the one that it holds, and changes no other.
TEST_F(BoostsTest, theGloveSwapsWithWhatIsLitAndNothingElse) {
    Random chance(uint64_t(testing::UnitTest::GetInstance()->random_seed()) + 1);
    for (int number = 1; auto level = TestBoard::shippedLevel(number); ++number)
        for (size_t next = 0, count = 1; next < count; ++next) {
            start(level);
            auto glove = take<BoostSwapper>();
            auto& sector = session->grid()->currentSector();
            auto& places = sector.allCellPositionList();
            if (everyPlace) count = places.size();
            CellPosition& place = *places[everyPlace ? next : size_t(chance.range(0, int(places.size())))];
            auto lit = glove->getTargetCellPositions(place);
            // The forced variant also returns locked neighbours, so pairs that the glove must
            // refuse are tried too.
            auto neighbours = sector.getOrthogonalNeighbourCellPositionsForced(place);
            // A place without neighbours has nothing to be swapped with; the loop goes on with the
            // next one.
            if (neighbours.empty()) continue;
            auto& other = neighbours[size_t(chance.range(0, int(neighbours.size())))];
            CellPositions swapped;
            glove->usedOn.add({glove, [&](const CellPositions& positions) { swapped = positions; }});
            place.onTouchEnter();
            other->onTouchEnter();
            SCOPED_TRACE("level " + std::to_string(number) + ", " + place.debugCoordinatesString());
            // `swapped` stays empty unless the glove reports a use, so this holds for a swap that
            // was due and for one that was refused.
            EXPECT_EQ(!swapped.empty(), std::ranges::count(lit, other) > 0);
        }
}

// Every level, with all boosts used at any moment: in cascades, with the last move, several at once; some games are left in
// the middle.
TEST_F(BoostsTest, noUseOfBoostsLeavesABoardStuck) {
    // A fixed seed, unlike in the two tests above: each run plays the same games, and the number
    // of uses expected at the end depends on that.
    Random chance(1);
    int uses = 0;
    for (int number = 1; auto level = TestBoard::shippedLevel(number); ++number)
        for (int game = 0; game < 2; ++game) {
            SCOPED_TRACE("level " + std::to_string(number));
            start(level);
            auto node = SceneNode::create("Boosts", session->node());
            // The order matters: the first three are tools that wait for a touch, and the loop
            // below marks everything from index 3 on as used by the game itself.
            std::vector<Ref<Boost>> boosts{node->add<BoostHammer>(), node->add<BoostSwapper>(),
                                           node->add<BoostCrossDamager>(), node->add<BoostAddStep>()};
            for (const char* view : {"multicolorBlock", "tntBombBlockView", "blackBombBlock"}) {
                auto boost = node->add<SetConcreteBlockGeneratorBoostFiltered>();
                boost->blockViews = {view};
                boosts.push_back(boost);
            }
            for (size_t i = 3; i < boosts.size(); ++i) boosts[i]->isAutoActivatedBoost = true;
            switcher = node->add<BoostSwitcher>();
            switcher->boostUsingEventHandler.add({switcher, [&](const Ref<Boost>&) { ++uses; }});
            int turns = chance.range(5, 30);
            for (int turn = 0; turn < turns && session->currentGameResult() == GameResult::unknown; ++turn) {
                // A random number of frames, so that the next swap or boost may meet the board in
                // the middle of a cascade.
                engine.frames(chance.range(1, 30));
                auto& swaps = session->availableShuffles();
                if (!swaps.empty() && chance.range(0, 2) == 0) {
                    auto swap = swaps[size_t(chance.range(0, int(swaps.size())))];
                    session->swap(swap.sourceCellPosition, swap.targetCellPosition);
                }
                auto& places = session->grid()->currentSector().allCellPositionList();
                auto& boost = boosts[size_t(chance.range(0, int(boosts.size())))];
                // The result is ignored on purpose, since a boost may well be refused at such a
                // moment. What counts is that the board recovers.
                boost->isAutoActivatedBoost ? switcher->tryActivateBoost(boost)
                                            : switcher->activateBoost(boost);
                for (int touches = chance.range(1, 4); touches > 0; --touches)
                    touch(*places[size_t(chance.range(0, int(places.size())))]);
            }
            if (game) continue; // the next one begins at once
            // No more touches follow, so a tool that is still armed is put away before the board
            // is given up to 1280 frames to unlock.
            if (auto armed = switcher->currentActivatedBoost()) armed->deactivate();
            for (int i = 0; i < 64 * 20 && !session->grid()->isAllCellPositionsUnlocked(); ++i)
                engine.frames(1);
            EXPECT_TRUE(session->grid()->isAllCellPositionsUnlocked());
            // A decided game doesn't hand the board back to the player, so settling and the locks
            // of the boosts are checked just for undecided ones.
            if (session->currentGameResult() != GameResult::unknown) continue;
            settle();
            for (auto& boost : boosts) EXPECT_FALSE(switcher->isLocked(*boost));
        }
    // Makes sure that the games above really used boosts; if most attempts were refused, the other
    // checks would prove little.
    EXPECT_GT(uses, 400);
}

}
