/*
 * Checks how a real board is read into the state and the level tables of the simulation, and that
 * both then go on alike. The first tests draw small boards as text and compare single cells,
 * walls, generators and goals. The last two knock blocks out of shipped levels, let the simulation
 * foresee the outcome from the snapshot, and only then let the engine play and compare the block
 * types. Text is drawn from the top while the tables count rows from the bottom, so the last line
 * drawn is row 0.
 */
#include "level/adaptive/search/GameStateFactory.h"

#include "level/adaptive/search/NextStateChooser.h"
#include "level/adaptive/search/SimpleGeneratorMapFactory.h"
#include "level/collapse/CollapseSolver.h"
#include "tests/support/PlayedBoard.h"
#include "tests/support/TestBoard.h"

namespace game {

using namespace simulation;

namespace {

// With a swap that matches, so that the board isn't mixed.
const std::string rest = "  B Y G R R Y R\n  G B Y G B G Y\n";

// Builds a factory at each call, so it gives the board as it stands at that moment.
Snapshot read(const PlayedBoard& board) { return *GameStateFactory(board.session).createGameState(); }

}

// Each element in the upper left corner: its code, what covers it, and the hits that it takes.
TEST(GameStateFactory, readsWhatStandsOnTheBoard) {
    // The text in more goes before the legend and can define an element of its own. The three
    // numbers are compared with blockType, blockDecorator and movesToAction.
    struct Case {
        const char *element, *more;
        int block, covers, hits;
    };
    constexpr int red = 1, yellow = 3;
    // Lives beyond what the codes can hold are cut: a chain with lifeCount=9 reads as three
    // layers, and a box with lifeCount=9 as box5Block. Elements that count hits keep their number
    // in movesToAction instead, such as 3 for sand with three lives.
    for (const Case& c : {
             Case{"redBlock", "", red, 0, 0},
             {"bv_box3", "", box3Block, 0, 0},
             {"bv_chain2 + yellowBlock", "", yellow, 2 * chainDamage, 0},
             {"iceBlock2 + yellowBlock", "", yellow, 2 << iceBlockDecoratorBase, 0},
             {"own + yellowBlock", "element: own = bv_chain3, lifeCount=9\n", yellow, 3 * chainDamage, 0},
             {"own", "element: own = bv_box1, lifeCount=9\n", box5Block, 0, 0},
             {"own", "element: own = earthBlockView, lifeCount=3\n", earthBlock, 0, 3},
             {"earthBlockView + emeraldBlockView", "", emeraldBlock, earthDecorator, 1},
             {"own + yellowBlock", "element: own = bv_plague, lifeCount=2\n", yellow,
              plagueDecorator | boxDamage, 0},
             {"red_box_2", "", shieldMin, 0, 2},
             {"yellow_box_1", "", shieldMin + 2, 0, 1},
             {"yellowTnt", "tnt: 7\n", yellow, bombDecorator, 7},
             {"fireworkYellow", "", yellow, helperDecorator, 0},
             {"surpriseBlockView", "surprise: 1-1 fireworkBlockView\n", surpriseBlock, 0, 1},
             {"bv_shark", "", wallBlock, 0, 0},
         }) {
        PlayedBoard board;
        // The element stands first in the top one of three lines, which is row 2, column 0 in the
        // tables.
        board.start("  s G R B G B G\n" + rest, std::string(c.more) + "legend: s = " + c.element + "\n");
        auto snapshot = read(board);
        EXPECT_EQ(snapshot.board.blockType[2][0], c.block) << c.element;
        EXPECT_EQ(snapshot.board.blockDecorator[2][0], c.covers) << c.element;
        EXPECT_EQ(snapshot.board.movesToAction[2][0], c.hits) << c.element;
    }
}

// A hole in the middle, a wall, ice, and fewer cells than the simulated board has.
TEST(GameStateFactory, readsTheGroundAndWhereBlocksFall) {
    PlayedBoard board;
    board.start("  R G B R\n  G - R B\n  B R G R\n",
                "wall: 1,1 up\nground:\n  . . . .\n  . - . .\n  . . j .\n");
    auto [state, level] = read(board);
    // The middle line is row 1. Row 3 lies above the drawn board, and such cells must be holes
    // too, or blocks would move where the real board has no cells.
    EXPECT_EQ(level->cellType[1][1], hole);
    EXPECT_EQ(level->cellType[2][2], nonHole);
    EXPECT_EQ(level->cellType[3][0], hole);
    // One wall is kept in both cells that it parts, each with the direction that leads to the
    // other.
    EXPECT_EQ(level->cellBlockedDirections[0][0], 1 << directionDown); // towards the higher row
    EXPECT_EQ(level->cellBlockedDirections[1][0], 1 << directionUp);
    EXPECT_EQ(state.cellDecorator[0][2], 2 << iceBeginBase | 2);
    // Generators are known by row * numCols + column, so this is the top cell of the first column;
    // the cell below it must not be one.
    EXPECT_TRUE(level->generators.has(2 * numCols));
    EXPECT_FALSE(level->generators.has(numCols));

    Random random;
    Simulation simulation(level, random);
    // The first cell stays empty: the wall closes it from above, and the cell diagonally above it
    // is the hole, so nothing can slide in either.
    state.blockType[0][0] = state.blockType[0][1] = noBlock; // below the wall, and below the hole
    simulation.collapse(state);
    EXPECT_EQ(state.blockType[0][0], noBlock);
    EXPECT_NE(state.blockType[0][1], noBlock);
}

TEST(GameStateFactory, knowsTheGoalsAndTheirBand) {
    PlayedBoard board;
    board.start(rest, "moves: 2\ngoals: cell bv_ice1 2, redBlock|blueBlock 4, bv_shark 1\n");
    auto& band = *board.goal(1).winConditionModel;
    // The band has values at the start, the middle and the end of the level. One of two moves is
    // made, so the duration is 0.5 and the middle values, 0.2 and 0.4, are expected. The goal is
    // the second one in the text but the first in the state.
    band.minTargetProgress = {0, 0.2f, 1};
    band.maxTargetProgress = {0, 0.4f, 1};
    board.move();
    auto [state, level] = read(board);
    EXPECT_EQ(state.inGameDuration, 0.5f);
    EXPECT_FLOAT_EQ(state.winConditionMinTargteProgress[0], 0.2f);
    EXPECT_FLOAT_EQ(state.winConditionMaxTargteProgress[0], 0.4f);
    // Blocks come first, and one is unknown.
    EXPECT_EQ(level->winConditions, (std::vector<uint8_t>{1, 0, iceConditionBase}));
    // In the same order as the codes above: four blocks, one of the unknown goal, two cells of
    // ice.
    EXPECT_EQ(level->winConditionDenominator, (std::vector<int>{4, 1, 2}));

    Random random;
    Simulation simulation(level, random);
    // Red and blue count for the same goal and yellow doesn't, so three calls bring two of four,
    // which is 0.5.
    for (int colour : {1, 2, 3}) simulation.addProgressToConditionType(state, colour);
    EXPECT_EQ(state.winConditionProgresses[0], 0.5f);
}

namespace {

// A level of which some blocks vanish at once. Which ones slide then depends on holes, walls, teleports and on who comes to
// rest first.
struct Shaken : PlayedBoard {
    // Kept through all games, so a level that comes again loses other blocks than before.
    Random random{1};
    int number = 0;

    Snapshot startGame(int game) {
        // The five levels take turns: game 0 plays level 11, game 4 level 41, and game 5 level 11
        // again.
        number = std::array{11, 21, 23, 40, 41}[size_t(game % 5)];
        start(TestBoard::shippedLevel(number));
        for (auto& position : positions())
            if (position->block() && position->block()->blockModel->isBasicColored() &&
                random.value() < 0.15f)
                position->block()->destroySelf(true);
        // Read before a frame is played, so the snapshot has the gaps but nothing has fallen into
        // them yet.
        return read(*this);
    }
    // Only the current sector, because the queues are asked by the local row and column of that
    // sector.
    const CellPositions& positions() { return session->grid()->currentSector().allCellPositionList(); }
    // The second switch comes from the level; without it simulated blocks could cross holes that
    // stop the real ones.
    Simulation::Switches switches() { return {true, session->grid()->level().disableFlyThroughHoles}; }
    GameState after(int frames) {
        // With steps of 1/60 second, 180 frames are three seconds and 300 are five.
        engine.frames(frames, 1 / 60.0);
        return read(*this).board;
    }
};

}

TEST(GameStateFactory, givesBoardsThatFillAsTheRealOne) {
    Shaken board;
    int compared = 0;
    for (int game = 0; game < 50; ++game) {
        auto [start, level] = board.startGame(game);
        auto generators = SimpleGeneratorMapFactory(*board.session).createSimpleGeneratorMap();
        NextStateChooser chooser(level, generators, AdaptivityVersionModel(4), true, board.switches(),
                                 board.random);
        // The simulation goes first and picks the new blocks. Its queues then go to the real
        // generators in the same order, so both boards are filled with the same blocks and only
        // the way they fall is compared.
        auto [foreseen, queues] = chooser.generateRandomGameStatesWithHistory(start, 1).front();
        for (auto& position : board.positions())
            if (position->generator)
                for (int block : queues.getGeneratedBlocks(position->currentSectorLocalRow,
                                                           position->currentSectorLocalCol))
                    position->generator->generationBlockQueue.push_back({block});
        bool hasMatched = false; // which leaves other places free
        Action<const CellPositions&> onMatch([&](const CellPositions&) { hasMatched = true; });
        board.session->onBeforeDestroyBlockChains.add(onMatch);
        GameState real = board.after(180);
        if (hasMatched) continue;
        ++compared;
        EXPECT_EQ(real.blockType, foreseen.blockType)
            << "level " << board.number << "\n"
            << chooser.simulation().toString(start) << chooser.simulation().toString(foreseen)
            << chooser.simulation().toString(real);
    }
    // Games with a match are left out, so this makes sure that enough others remain to prove
    // something.
    EXPECT_GT(compared, 5);
}

// What lands early matches while others still fall. Only rockets, which go off by chance, may spoil it.
TEST(GameStateFactory, givesBoardsThatSettleAsTheRealOne) {
    // Makes each generator wait for ever, so both boards settle with the blocks that they already
    // have.
    struct NothingNew : IRefillChooser {
        bool isChoosing(const BlockGeneratorCell&) override { return true; }
        void onDropped(const BlockGeneratorCell&, const BlockGeneratorCell::Stack&) override {}
    } nothingNew;
    Shaken board;
    int right = 0, games = 40;
    for (int game = 0; game < games; ++game) {
        auto [foreseen, level] = board.startGame(game);
        // Set after the start, because the solver belongs to the session of this game, and before
        // the first frame, so that no new block slips in.
        board.session->collapseSolver()->refillChooser = &nothingNew;
        // Changes the snapshot in place, so foreseen holds the settled board from here on.
        Simulation(level, board.random, board.switches()).settle(foreseen);
        right += board.after(300).blockType == foreseen.blockType;
        board.session->collapseSolver()->refillChooser = nullptr;
    }
    // Of 40 games at least 36 must agree.
    EXPECT_GE(right, games * 9 / 10);
}

}
