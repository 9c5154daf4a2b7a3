/*
 * Plays whole sessions on a prepared 9x9 board and checks what bonus blocks do when they are
 * swapped or hit. The fixture puts the two blocks under test in columns 4 and 5 of row 4 and
 * counts how many of the starting blocks are destroyed. A test then swaps or damages them, lets
 * engine time pass and compares counts, times and effects. Listeners on the blocks and on
 * BonusEffects record what happens, so they have to be attached before the frames that they are to
 * observe.
 */
#include "level/blocks/bonus/BaseShuffleComboFactoryController.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Time.h"
#include "level/blocks/bonus/BombBlock.h"
#include "level/board/BlockFactoryController.h"
#include "models/elements/InGameModelsCollection.h"
#include "tests/support/PlayedBoard.h"

namespace game {

namespace {

// A quiet board of 9x9 without a ready match, in whose middle two blocks stand side by side.
class CombosTest : public testing::Test, protected PlayedBoard {
protected:
    // The text in more follows the legend line, so it can add a whole section such as the ground.
    // Tests call this repeatedly, once for each case.
    void start(const std::string& left, const std::string& right, const std::string& more = "") {
        std::string board, legend = "moves: 9\ncolours: red green blue yellow\nlegend: 1 = " + left +
                                    ", 2 = " + right + "\n" + more;
        for (int row = 8; row >= 0; --row) {
            // Row 0 reads R G B Y R G B Y R and row 1 B Y R G B Y R G B. The shift by two in odd
            // rows keeps equal colours from touching in a row or a column, so nothing matches by
            // itself.
            for (int column = 0; column < 9; ++column)
                board += row == 4 && column == 4   ? " 1"
                         : row == 4 && column == 5 ? " 2"
                                                   : std::string(" ") + "RGBY"[(column + 2 * (row % 2)) % 4];
            board += '\n';
        }
        PlayedBoard::start(board, legend);
        // Blocks that drop in later get no listener and so don't count. A position may hold
        // several blocks, and each of them has its own.
        for (auto& position : session->grid()->globalCellPositionList())
            for (auto& block : position->blockStack())
                block->destroyEventHandler.add({session.get(), [this](Ref<Block>, bool) { ++destroyed; }});
        destroyed = 0;
    }
    Ref<CellPosition> at(int column, int row) {
        return session->grid()->globalGetCellPositionForced({column, row});
    }
    // The new block has no listener from start, so its end doesn't add to destroyed.
    void put(int column, int row, const std::string& view) {
        at(column, row)->block()->destroySelf(true);
        at(column, row)
            ->setBlock(S::di<BlockFactoryController>()->createBlock(
                session->grid()->blockBank().getModelByView(view)));
    }

    int destroyed = 0; // of the blocks that stood there at the start
};

}

TEST_F(CombosTest, everyPairGoesOffAndLeavesNothingBehind) {
    const std::string multicolour = "multicolorBlock", firework = "fireworkBlockView",
                      bomb = "bigBombBlockView", tnt = "tntBombBlockView", bigTnt = "bigTntBombBlockView";
    // The counts are lower bounds, because later falls and matches may destroy more of the
    // starting blocks. The pattern has 18 green blocks, the one in column 5 among them, and with
    // the multicolour block that makes the 19 of that pair. 81 is the whole board.
    const struct {
        std::string left, right;
        int least; // destroyed blocks
    } cases[] = {
        {firework, "greenBlock", 6},
        {bomb, "greenBlock", 20},
        {tnt, "greenBlock", 36},
        {bigTnt, "greenBlock", 45},
        {firework, firework, 11},
        {firework, bomb, 15},
        {firework, tnt, 16},
        {firework, bigTnt, 18},
        {bomb, bomb, 55},
        {bomb, tnt, 60},
        {bomb, bigTnt, 70},
        {tnt, tnt, 70},
        {tnt, bigTnt, 75},
        {bigTnt, bigTnt, 81},
        {multicolour, "greenBlock", 19},
        {multicolour, firework, 45},
        {multicolour, bomb, 70},
        {multicolour, tnt, 75},
        {multicolour, bigTnt, 78},
        {multicolour, multicolour, 81},
        {multicolour, "blackBombBlock", 35},
    };
    for (auto& one : cases)
        for (bool isCrossed : {false, true}) {
            SCOPED_TRACE(one.left + " + " + one.right + (isCrossed ? ", from the right" : ""));
            start(one.left, one.right);
            // The same two cells, given to swap in the opposite order when crossed, so that a pair
            // can't depend on which block is moved.
            auto first = at(isCrossed ? 5 : 4, 4), second = at(isCrossed ? 4 : 5, 4);
            ASSERT_TRUE(session->swap(first, second));
            settle();
            EXPECT_GE(destroyed, one.least);
            // The swap counts as one step, however long the chain that follows.
            EXPECT_EQ(session->currentStep(), 1);
            // At rest no position may be locked, empty or hold a block that is still collapsing.
            for (auto& position : session->grid()->globalCellPositionList()) {
                ASSERT_FALSE(position->isLock());
                ASSERT_TRUE(position->block());
                ASSERT_FALSE(position->block()->isKindaCollapsing);
            }
        }
}

TEST_F(CombosTest, twoThatJoinLayMatsWhenEitherStandsOnOne) {
    const std::string ball = "multicolorBlock", firework = "fireworkBlockView", bomb = "bigBombBlockView";
    const struct {
        std::string left, right;
        int least; // places that have one afterwards
    } cases[] = {{ball, ball, 81}, {ball, "greenBlock", 19}, {ball, bomb, 70},
                 {bomb, bomb, 55}, {firework, firework, 8},  {firework, bomb, 15}};
    // Each pair runs four times: with the mat under the left or the right block, and swapped from
    // either side.
    for (auto& one : cases)
        for (int column : {4, 5})
            for (bool isCrossed : {false, true}) {
                SCOPED_TRACE(one.left + " + " + one.right + ", mat in " + std::to_string(column) +
                             (isCrossed ? ", from the right" : ""));
                std::string ground = "ground:\n";
                for (int i = 0; i < 81; ++i) {
                    // 36 is four rows of nine, so the mat lies in the fifth line of the text,
                    // which is row 4 counted from either end.
                    ground += i == 36 + column ? " c" : " .";
                    if (i % 9 == 8) ground += '\n';
                }
                start(one.left, one.right, ground);
                ASSERT_TRUE(session->swap(at(isCrossed ? 5 : 4, 4), at(isCrossed ? 4 : 5, 4)));
                settle();
                // The mat that was there from the start counts too.
                EXPECT_GE(std::ranges::count_if(
                              session->grid()->globalCellPositionList(),
                              [](auto& position) { return position->containsCell("carpetCellView"); }),
                          one.least);
            }
}

TEST_F(CombosTest, aRainbowBallMakesLinesOfTheCommonestColour) {
    for (std::string line : {"vStripBlock", "hStripBlock", "crossBlock"}) {
        SCOPED_TRACE(line);
        start("multicolorBlock", "greenBlock");
        // Takes the place of the green block, which start needed only to fill the cell.
        put(5, 4, line);
        for (int column : {4, 5}) put(column, 5, "purpleBlock"); // or the line would match
        int rays = 0, blasts = 0;
        auto effects = S::di<BonusEffects>();
        effects->projectileLaunched.add({session.get(), [&](const Projectile&) { ++rays; }});
        effects->lineBlastStarted.add({session.get(), [&](const Line&) { ++blasts; }});
        ASSERT_TRUE(session->swap(at(4, 4), at(5, 4)));
        settle();
        // After the replacements above the board has 22 red, 21 blue, 17 green and 17 yellow
        // blocks. The limit is thus above any single colour, but even the two rarest together, 34,
        // would break it.
        EXPECT_LE(rays, 25) << "a quarter of the board";
        EXPECT_GE(blasts, 5);
    }
}

// Each predicate takes the way from the hit block to a cell: isNear covers the 3x3 cells around
// it, the others its whole row or column.
TEST_F(CombosTest, colouredBombsAndLinesClearTheirPlaces) {
    auto isNear = [](IntVector2 way) { return std::abs(way.x) <= 1 && std::abs(way.y) <= 1; };
    auto isInRow = [](IntVector2 way) { return way.y == 0; };
    auto isInColumn = [](IntVector2 way) { return way.x == 0; };
    const std::pair<std::string, std::function<bool(IntVector2)>> cases[] = {
        {"redBombBlock", isNear}, {"redHlineBlock", isInRow}, {"cyanVlineBlock", isInColumn}};
    for (auto& [view, isHit] : cases) {
        SCOPED_TRACE(view);
        start(view, "greenBlock");
        // Nothing falls while this lock is held, so the cells that were hit stay empty and can be
        // read off the board.
        Lock still = session->collapseSolver()->pause();
        session->damagingManager()->damageCellPositions({at(4, 4)}, DamageType::Match3);
        // One frame runs before the lock is looked at for the first time, so that the damage can
        // take hold.
        do engine.frames(1);
        while (at(4, 4)->isLock());
        // Checks both directions: a cell within the shape must be empty, and one outside it must
        // still have its block.
        for (auto& position : session->grid()->globalCellPositionList())
            EXPECT_EQ(!position->block(), isHit(IntVector2(*position) - IntVector2{4, 4}))
                << position->globalCol << ", " << position->globalRow;
    }
}

TEST_F(CombosTest, aWhirlLetsTheRainbowBallBesideItGoOff) {
    start("multicolorBlock", "blackBombBlock");
    std::vector<double> rays;
    S::di<BonusEffects>()->projectileLaunched.add(
        {session.get(), [&](const Projectile&) { rays.push_back(Time::now()); }});
    double swapped = Time::now();
    ASSERT_TRUE(session->swap(at(4, 4), at(5, 4)));
    settle();
    // Must stop the test if it fails, because front needs an entry.
    ASSERT_GE(rays.size(), 10u);
    // Only the first ray is timed: it has to leave within 0.6 seconds of the swap.
    EXPECT_LT(rays.front() - swapped, 0.6);
}

TEST_F(CombosTest, aWhirlPullsBeforeAnotherBonusGoesOffAndTogetherWithAnotherWhirl) {
    // Returns the view of each bonus that begins its destruction and the seconds since the swap,
    // in the order in which they begin.
    auto lightFuses = [&](const char* other) {
        std::vector<std::pair<std::string, double>> fuses;
        start("blackBombBlock", other);
        double swapped = Time::now();
        S::di<BonusEffects>()->preDestroyStarted.add({session.get(), [&](const Ref<MagicCandyBlock>& bonus) {
                                                          fuses.emplace_back(bonus->blockModel->view,
                                                                             Time::now() - swapped);
                                                      }});
        // EXPECT and not ASSERT, because a fatal assertion returns nothing and can't stand in a
        // lambda that returns a value.
        EXPECT_TRUE(session->swap(at(4, 4), at(5, 4)));
        settle();
        return fuses;
    };
    for (const char* other : {"bigBombBlockView", "fireworkBlockView", "blackBombBlock"}) {
        SCOPED_TRACE(other);
        auto fuses = lightFuses(other);
        ASSERT_GE(fuses.size(), 2u);
        EXPECT_EQ(fuses[0].first, "blackBombBlock");
        EXPECT_EQ(fuses[1].first, other);
        // Compares two truths: the gap must exceed one second for another kind of bonus and must
        // not for a second blackBombBlock.
        EXPECT_EQ(fuses[1].second - fuses[0].second > 1, std::string(other) != "blackBombBlock");
    }
}

TEST_F(CombosTest, theRowOfABombSaysWhenAndWhatItBlasts) {
    for (bool isSquare : {false, true}) {
        start("bigBombBlockView", "greenBlock");
        // A copy, so that the changes below don't reach the model that other blocks may share.
        auto model = std::make_shared<BlockModel>(*at(4, 4)->block()->blockModel);
        // With two lives the first hit only wears the bomb down, and the second one sets it off.
        model->startingLifeCount = 2;
        model->isBlastSquare = isSquare;
        model->blastDelays = {0.4, 0.2};
        at(4, 4)->block()->destroySelf(true);
        at(4, 4)->setBlock(S::di<BlockFactoryController>()->createBlock(model));
        Lock still = session->collapseSolver()->pause();
        session->damagingManager()->damageCellPositions({at(4, 4)}, DamageType::Match3);
        engine.seconds(1);
        ASSERT_TRUE(at(4, 4)->block()) << "it has another life";

        std::map<double, std::set<int>> blasts; // what blocks of a ring died of, by the time
        // Every position is dereferenced here, which relies on the first hit having destroyed
        // nothing.
        for (auto& position : session->grid()->globalCellPositionList())
            position->block()->destroyEventHandler.add(
                {session.get(), [&blasts](const Ref<Block>& block, bool) {
                     // The bomb itself is left out, so that only the blocks around it give times
                     // and colours.
                     if (!block.as<BombBlock>()) blasts[Time::now()].insert(block->deathColor);
                 }});
        int before = destroyed = 0;
        session->damagingManager()->damageCellPositions({at(4, 4)}, DamageType::Match3);
        engine.seconds(2);
        // 24 is a square of 5x5 without its middle, and 20 is the same without the four corners.
        // The bomb isn't counted, as it was made after start had attached its listeners.
        EXPECT_EQ(destroyed - before, isSquare ? 24 : 20);
        // The key is the exact time, so two entries mean that the blocks went in two groups, each
        // within a single moment.
        ASSERT_EQ(blasts.size(), 2u);
        EXPECT_NEAR(blasts.rbegin()->first - blasts.begin()->first, 0.4, 0.03);
        // Equal sets with one element each mean that both groups died with the same deathColor.
        EXPECT_EQ(blasts.begin()->second, blasts.rbegin()->second) << "all died of one blast";
        EXPECT_EQ(blasts.begin()->second.size(), 1u);
    }
}

TEST_F(CombosTest, eachBombHasALookOfItsOwnAndTheStrongerOneWins) {
    const std::string bomb = "bigBombBlockView", dynamite = "tntBombBlockView", crate = "bigTntBombBlockView";
    // The look that should win stands on the left in one mixed pair and on the right in the other,
    // so position can't decide it.
    for (auto& [left, right, look] :
         std::initializer_list<std::array<std::string, 3>>{{bomb, "greenBlock", "bomb"},
                                                           {dynamite, "greenBlock", "dynamite"},
                                                           {crate, "greenBlock", "powderCrate"},
                                                           {dynamite, bomb, "dynamite"},
                                                           {bomb, crate, "powderCrate"}}) {
        start(left, right);
        std::vector<std::string> looks;
        S::di<BonusEffects>()->blastStarted.add(
            {session.get(), [&](const Blast& blast) { looks.push_back(blast.look); }});
        ASSERT_TRUE(session->swap(at(4, 4), at(5, 4)));
        settle();
        ASSERT_FALSE(looks.empty());
        // Only the first blast is judged, since later ones may come from other bonuses.
        EXPECT_EQ(looks.front(), look) << left << " and " << right;
    }
}

TEST_F(CombosTest, twoThatJoinGoOffEvenIfAnotherBlastTakesThem) {
    start("tntBombBlockView", "bigBombBlockView");
    ASSERT_TRUE(session->swap(at(4, 4), at(5, 4)));
    std::vector<Blast> blasts;
    S::di<BonusEffects>()->blastStarted.add(
        {session.get(), [&](const Blast& one) { blasts.push_back(one); }});
    while (!at(4, 4)->block()->isKindaCollapsing && !at(5, 4)->block()->isKindaCollapsing) engine.frames(1);
    // As soon as either of the two has begun to collapse both are destroyed by hand. The blast
    // must come all the same, as a combo and with the look that the tnt gives.
    for (int column : {4, 5}) at(column, 4)->block()->destroySelf(true);
    settle();
    ASSERT_FALSE(blasts.empty());
    EXPECT_TRUE(blasts.front().isCombo);
    EXPECT_EQ(blasts.front().look, "dynamite");
}

TEST_F(CombosTest, raysLeaveOneAfterTheOtherAndSpareBonuses) {
    start("multicolorBlock", "purpleBlock");
    // The pattern has no purple, so with the swapped block there are exactly four. Those in row 0
    // stand too far apart to match.
    for (int column : {0, 4, 8}) put(column, 0, "purpleBlock");
    put(0, 8, "bigBombBlockView");
    std::vector<double> launches;
    S::di<BonusEffects>()->projectileLaunched.add(
        {session.get(), [&](const Projectile&) { launches.push_back(Time::now()); }});
    ASSERT_TRUE(session->swap(at(4, 4), at(5, 4)));
    engine.frames(64 * 2);
    ASSERT_EQ(launches.size(), 4u);
    // Measured from the first launch, the others are due after 0.25, 0.5 and 0.75 seconds.
    for (int i = 1; i < 4; ++i) EXPECT_NEAR(launches[i] - launches[0], 0.25 * i, 0.05);
    settle();
    // The bomb in the corner has to outlive everything, wherever it may have fallen to.
    EXPECT_TRUE(std::ranges::any_of(session->grid()->globalCellPositionList(), [](auto& position) {
        return position->block()->blockModel->view == "bigBombBlockView";
    }));
}

TEST_F(CombosTest, aWinEndsWhatIsGoingOn) {
    start("multicolorBlock", "greenBlock");
    int launches = 0;
    S::di<BonusEffects>()->projectileLaunched.add({session.get(), [&](const Projectile&) { ++launches; }});
    ASSERT_TRUE(session->swap(at(4, 4), at(5, 4)));
    engine.frames(64 / 2);
    int before = launches;
    // This and the next check make sure that the win comes in the middle of things: rays have left
    // and cells are still locked.
    ASSERT_GT(before, 0);
    ASSERT_FALSE(session->grid()->isAllCellPositionsUnlocked());
    session->winToWin();
    // No frame runs in between, so winToWin itself has to release every position.
    EXPECT_TRUE(session->grid()->isAllCellPositionsUnlocked());
    engine.frames(64 * 2);
    EXPECT_EQ(launches, before);
    // The rays that had left before the win must not destroy their targets afterwards either.
    EXPECT_EQ(destroyed, 0);
}

TEST_F(CombosTest, aMulticolourBlockThatABoostHitsTakesTheRarestColour) {
    start("multicolorBlock", "multicolorBlock");
    // Five red, two blue and two cyan: blue and cyan tie for the rarest, and the checks at the end
    // expect blue to go and cyan to stay.
    std::vector<std::string> views{"redBlock",  "redBlock",  "redBlock",  "redBlock", "redBlock",
                                   "blueBlock", "blueBlock", "cyanBlock", "cyanBlock"};
    auto& models = InGameModelsCollection::instance();
    // Without this, blocks would fall in and change the number of each colour.
    Lock still = session->collapseSolver()->pause();
    for (auto& position : session->grid()->globalCellPositionList()) {
        if (position == at(4, 4)) continue;
        position->block()->destroySelf(true);
        bool isBeside = position->isOrthogonalNeighbourOf(*at(4, 4));
        // Only cells with even column and row are filled, so no two blocks touch and nothing can
        // match.
        if (views.empty() || isBeside || position->globalCol % 2 || position->globalRow % 2) continue;
        auto model = std::static_pointer_cast<BlockModel>(models.getModel(views.back()));
        position->setBlock(S::di<BlockFactoryController>()->createBlock(model));
        views.pop_back();
    }
    // Makes sure that all nine found a place, or the counts below would mean nothing.
    ASSERT_TRUE(views.empty());
    session->damagingManager()->damageCellPositions({at(4, 4)}, DamageType::Boost);
    engine.frames(64 * 3);
    std::map<std::string, int> now;
    for (auto& position : session->grid()->globalCellPositionList())
        if (position->block()) ++now[position->block()->blockModel->view];
    // The map gives 0 for a view that is no longer on the board.
    EXPECT_EQ(now["blueBlock"], 0);
    EXPECT_EQ(now["cyanBlock"], 2);
}

TEST_F(CombosTest, twoMulticolourBlocksSendAWaveRingByRing) {
    start("multicolorBlock", "multicolorBlock");
    std::map<int, double> rings; // when the first of each went
    for (auto& position : session->grid()->globalCellPositionList()) {
        // The wave is measured from column 5, where the swap ends. A ring is the larger of the two
        // distances: column 0 lies in ring 5 and column 8 in ring 3, so there are six rings, 0 to
        // 5.
        int ring = std::max(std::abs(position->globalCol - 5), std::abs(position->globalRow - 4));
        // emplace keeps the first time for a ring and ignores later ones. The ring is captured by
        // value because it changes with each position.
        position->block()->destroyEventHandler.add(
            {session.get(), [&rings, ring] { rings.emplace(ring, Time::now()); }});
    }
    ASSERT_TRUE(session->swap(at(4, 4), at(5, 4)));
    engine.frames(64 * 2);
    ASSERT_EQ(rings.size(), 6u);
    for (int ring = 3; ring < 6; ++ring) EXPECT_NEAR(rings[ring] - rings[ring - 1], 0.1, 0.03) << ring;
}

}
