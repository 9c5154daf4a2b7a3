/*
 * Checks the text form of a level: what a good text turns into, and on which line a bad one is
 * reported. The tests call either `LevelText::read`, which gives a level or a list of errors, or
 * `readPlayable`, which also turns down levels that could be read but not finished. `linesOf`
 * wraps the latter and boils its errors down to line numbers, so the tables of broken levels can
 * name just the lines they expect. Random damage at the end checks that a level comes back exactly
 * when there are no errors.
 */
#include "models/ingame/LevelText.h"
#include "models/elements/BlockKinds.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "models/ingame/InGameModelValidator.h"

#include <gtest/gtest.h>
#include <random>

namespace game {

namespace {

// Rows are drawn from the top down, but row 1 is the lowest one, and positions in the text count
// from 1 where the model counts from 0. So `2-3,1` means {1, 0} and {2, 0}, the last two cells of
// the last drawn row, and the `-` at the top left is {0, 2}, a place without a cell.
const std::string palmBay = R"(# A bay with two boxes
name: Palm Bay
moves: 24
attempts: 2
goals: redBlock|blueBlock 20, cell bv_ice1 3
colours: red blue 0.5 green 0.5
legend: j = bv_chain2 + redBlock
board:
    - o o
    R 2 .
    o j o
ground:
    - . .
    i i i
    . . c
wall: 1,1 right
teleport: 3,1 > 1,2
gravity: 2-3,1 left
spawn: 1,1 2,1 3,1 1,2
hint: 1 "FirstHint" 1,1 2,1 | 3,1
hint: 2 "ToolHint" boost=boostCross tag=rake
)";

// Line numbers count from 1. Being a set, the result tells which lines are wrong but not how many
// errors each has. Warnings are collected because `readPlayable` asks for them; they don't count
// as mistakes here.
std::set<int> linesOf(const std::string& text) {
    std::vector<LevelText::Problem> errors, warnings;
    bool isRead = LevelText::readPlayable(text, errors, warnings) != nullptr;
    EXPECT_EQ(isRead, errors.empty());
    std::set<int> lines;
    for (auto& error : errors) lines.insert(error.line);
    return lines;
}

}

TEST(LevelText, drawsABoard) {
    std::vector<LevelText::Problem> errors;
    auto level = LevelText::read(palmBay, errors);
    ASSERT_TRUE(level) << (errors.empty() ? "" : errors[0].text);
    EXPECT_EQ(level->gridWidth, 3);
    EXPECT_FALSE(level->getCellPositionByCoordinates(0, 2));
    auto viewOf = [&](int column, int row, size_t index) {
        return level
            ->getBlockModelByID(level->getCellPositionByCoordinates(column, row)->blockStack.at(index))
            ->view;
    };
    EXPECT_EQ(viewOf(1, 1, 0), "bv_box2");
    EXPECT_EQ(viewOf(1, 0, 0), "redBlock");
    EXPECT_EQ(viewOf(1, 0, 1), "bv_chain2") << "the last one lies on top";
    EXPECT_TRUE(level->getCellPositionByCoordinates(2, 1)->blockStack.empty());
    EXPECT_EQ(level->getCellPositionByCoordinates(1, 0)->gravityDir, GravityDir::Left);
    EXPECT_EQ(level->generationRulesModels[0]->chance, 0.5f);
    // The bar in the hint divides its cells: the two before it are unlocked, and all three are
    // visible.
    EXPECT_EQ(level->newHints.at(0).unlockedCellPos, (std::vector<IntVector2>{{0, 0}, {1, 0}}));
    EXPECT_EQ(level->newHints[0].visibleCellPos.size(), 3u);
    EXPECT_EQ(level->newHints.at(1).unlockedSkillName(), "boostCross");
    EXPECT_EQ(level->newHints[1].tag, "rake");
    EXPECT_TRUE(InGameModelValidator::validateModel(*level).isValid());
    std::string json = InGameModelJsonStrategy::write(*level).toString();
    auto again = InGameModelJsonStrategy::read(JSONNode::parse(json));
    ASSERT_TRUE(again);
    EXPECT_EQ(InGameModelJsonStrategy::write(*again).toString(), json);
}

TEST(LevelText, tellsHowTheProgressRuns) {
    std::string band = "band: cell bv_ice1";
    // Twenty pairs, from 0-0 up to 0.19-0.95. The first number of a pair feeds `f1` and the second
    // `f2`, so at 1 they give 0.19 and 0.95.
    for (int i = 0; i < 20; ++i) band += Text::format(" {0}-{1}", i * 0.01, i * 0.05);
    std::vector<LevelText::Problem> errors;
    auto level = LevelText::read(palmBay + band + "\nadaptivity: 5\n", errors);
    ASSERT_TRUE(level) << errors[0].text;
    auto stored = InGameModelJsonStrategy::read(InGameModelJsonStrategy::write(*level));
    EXPECT_EQ(stored->adaptivityVersion, 5);
    auto& goals = stored->winConditionModels;
    EXPECT_EQ(goals[0]->f2(0.5f), 1) << "a goal without a band";
    EXPECT_FLOAT_EQ(goals[1]->f1(1), 0.19f);
    EXPECT_FLOAT_EQ(goals[1]->f2(1), 0.95f);
    // In turn: a value below 0, one above 1, a pair too many after the twenty, a name that no
    // longer matches the goal, an empty band, and a version that isn't accepted.
    for (const std::string& wrong :
         {Text::replace(band, "0.05", "-0.05"), Text::replace(band, "0.95", "1.1"), band + " 0-1",
          Text::replace(band, "cell ", ""), std::string("band: "), std::string("adaptivity: 7")}) {
        errors.clear();
        EXPECT_FALSE(LevelText::read(palmBay + wrong, errors)) << wrong;
    }
}

TEST(LevelText, namesMistakesWithTheirLines) {
    std::vector<LevelText::Problem> errors;
    EXPECT_FALSE(LevelText::read(
        "name: x\nmoves: many\ngoals: redBlock\ncolours: pink\nboard:\n  o ?\nwall: 9,9 up\nfoo: 1\n",
        errors));
    // A list and not a set, so a mistake reported twice would fail as well. All of them come from
    // a single read, which doesn't stop at the first, and they are sorted since the order of
    // finding them doesn't matter. The 0 belongs to a problem that isn't tied to a line.
    std::vector<int> lines;
    for (auto& error : errors) lines.push_back(error.line);
    std::ranges::sort(lines);
    EXPECT_EQ(lines, (std::vector{0, 2, 3, 4, 6, 7, 8}));
}

TEST(LevelText, readsWhatMovesByItself) {
    std::vector<LevelText::Problem> errors;
    auto level =
        LevelText::read("name: x\nmoves: 9\ngoals: bv_thing1 2\ncolours: red green\n"
                        "element: jelly3 = jellyBlockView, lifeCount=3\n"
                        "element: coral = turtleBlock, view=coralView, lifeCount=3\n"
                        "element: cave = bv_crabCave, crabBlock=bv_crab2\n"
                        "element: chameleon = bv_vortex, availableBlocks=redBlock|greenBlock\n"
                        "legend: J = jelly3 + redBlock, C = coral, K = cave, V = chameleon + redBlock\n"
                        "belt: 1,1 3,1 3,2 1,2\ntunnel: 1,3 3,3 3,4\nnet: 2-3,1 bv_thing1\n"
                        "crabs: every 2 3, most 4, from 1-4,1\nevent: 3 redButterfly 2,1 blueButterfly 4,1\n"
                        "board:\n  o o o o\n  o o o o\n  J C K V\n  o o o o\n",
                        errors);
    ASSERT_TRUE(level) << errors.at(0).line << errors[0].text;
    // Row 1 is the third of the four drawn rows, `J C K V`, and `back` takes the block on top.
    auto blockAt = [&](int column) {
        return level->getBlockModelByID(level->getCellPositionByCoordinates(column, 1)->blockStack.back());
    };
    EXPECT_EQ(blockAt(0)->lifeCount, 3);
    EXPECT_EQ(blockAt(1)->view, "coralView");
    // The cave keeps the id of its crab, not the view written in the text, so the id is looked up
    // in the bank of the level.
    EXPECT_EQ(
        level->getBlockModelByID(std::static_pointer_cast<CrabGeneratorBlockModel>(blockAt(2))->targetBlock)
            ->view,
        "bv_crab2");
    EXPECT_EQ(std::static_pointer_cast<ColorShuffleBlockModel>(blockAt(3))->availableBlocks.size(), 2u);
    ASSERT_EQ(level->conveyers.size(), 1u);
    // The text names the corners alone; the cells between them are filled in, so a ring of 3 x 2
    // has six nodes.
    EXPECT_EQ(level->conveyers[0]->conveyerNodes.size(), 6u);
    EXPECT_TRUE(level->tunnel.isValid());
    // Start {0, 2} and finish {2, 3} are kept apart from the path, which holds the cell on the way
    // and the corner.
    EXPECT_EQ(level->tunnel.path, (std::vector<IntVector2>{{1, 2}, {2, 2}}));
    EXPECT_EQ(level->arisingModel->intervals, (std::vector{1, 2})) << "moves in between";
    EXPECT_EQ(level->events.size(), 2u);
}

TEST(LevelText, givesEachKegAFuseOfItsOwn) {
    std::vector<LevelText::Problem> errors;
    auto level =
        LevelText::read("name: x\nmoves: 9\ngoals: redTnt 4\ncolours: red green\nlegend: t = redTnt\n"
                        "tnt: 12, 1,1 8, 2-3,1 10\nqueue: 1,2 greenTnt\nboard:\n  o o o t\n  t t t o\n",
                        errors);
    ASSERT_TRUE(level) << errors.at(0).line << errors[0].text;
    std::vector<int> fuses;
    // The same letter `t` is drawn four times, yet the blocks need different models, since the
    // fuse is a field of the model and a stack holds just its id. The first number, 12, is the
    // usual fuse; 8 goes to cell 1,1 and 10 to cells 2,1 and 3,1. The keg at 4,2 isn't named and
    // keeps 12.
    for (auto [column, row] : {std::pair{0, 0}, {1, 0}, {2, 0}, {3, 1}}) {
        int id = level->getCellPositionByCoordinates(column, row)->blockStack.back();
        fuses.push_back(std::static_pointer_cast<TntBlockModel>(level->getBlockModelByID(id))->stepCount);
    }
    fuses.push_back(std::static_pointer_cast<TntBlockModel>(level->getBlockModel("greenTnt"))->stepCount);
    EXPECT_EQ(fuses, (std::vector{8, 10, 10, 12, 12})) << "one that comes later has the usual fuse";
}

// A level that could not be played, or would take the packer with it.
TEST(LevelText, refusesWhatCannotBePlayed) {
    const std::string good =
        "name: x\nmoves: 9\ngoals: redBlock 5\ncolours: red green\nboard:\n  o o\n  o o\n";
    EXPECT_EQ(linesOf(good), std::set<int>());
    for (auto [line, before, now] : {std::tuple(3, "redBlock 5", ""),
                                     {3, "redBlock 5", "| 5"},
                                     {3, "redBlock 5", "cell"},
                                     {3, "redBlock 5", "\n  redBlock 5"},
                                     {4, "red green", ""},
                                     {4, "red green", "red"},
                                     {4, "red green", "red red"},
                                     {4, "red green", "red 0 green"},
                                     {4, "red green", "red green -1"},
                                     {4, "red green", "red nan green"}})
        EXPECT_EQ(linesOf(Text::replace(good, before, now)), std::set{line}) << now;
    for (const char* line :
         {"belt: 1,1 2,2 1,2", "belt: 1,1 3,1 3,2", "tunnel: 1,1", "net: 1,1 bv_boot", "crabs: every 2",
          "event: 1 redButterfly 3,3", "hint: 1 \"Key\" boost=saw", "hint: 1 \"Key\" 3,3", "hint: -1 \"Key\"",
          "element: a = bv_boot", "element: a = bv_box1, lives=2"})
        EXPECT_EQ(linesOf(good + line + "\n"), std::set{8}) << line;
    EXPECT_EQ(linesOf(Text::replace(good, "  o o\n  o o", "  o o\n  o *") + "legend: * = iceBlock1\n"),
              std::set{7});
    // The range reaches up to the largest `int`, so it has to be turned down instead of being
    // walked through cell by cell.
    EXPECT_EQ(linesOf(good + "surprise: 1-2147483647 bigBombBlockView\n"), std::set{8});
    EXPECT_EQ(linesOf(good + "legend: q = bv_icee\nbears: 1 1x2\nground:\n  q q\n  i i\n"), std::set{11});
}

// Each would stand on the board for ever, or break it.
TEST(LevelText, refusesObstaclesThatCannotWork) {
    // Builds the legend for an obstacle of 2 x 2 cells. The main block lies on the top left part
    // alone; the other three cells hold just their part.
    auto large = [](const std::string& main, const std::string& part) {
        return "legend: a = " + part + "TopLeft + " + main + ", b = " + part + "TopRight, c = " + part +
               "BottomLeft, d = " + part + "BottomRight\n";
    };
    const std::string clam = large("bv_ePirateMain", "bv_ePirate"), whole = "  o a b o\n  o c d o\n",
                      firework = large("bigFireworkBlockView_4", "bigFirework"),
                      weaver = "element: w = plagueGeneratorCell, staticTriggerBlocks=bv_spider, "
                               "plagueBlockStack=bv_webEmitter\nlegend: w = w, s = bv_spider\n"
                               "ground:\n  . . . .\n  . w . .\n",
                      plain = "  o o o o\n  o o o o\n";
    struct {
        std::string rows, more; // lines 6 and 7, and those from 9 on
        std::set<int> wrong;
        std::string goals = "redBlock 5", colours = "red green blue";
    } cases[] = {
        {whole, clam, {}, "bv_ePirateMain 1"},
        {whole, clam, {4}, "bv_ePirateMain 2"},
        {"  o a b o\n  o c o o\n", clam, {6, 7}},
        {"  o a o o\n  o o o o\n", clam, {6}},
        {"  o o o o\n  o b o o\n", clam, {7}},
        {whole, firework, {}, "redBlock 5", "red green blue purple"},
        {whole, firework, {6}}, // with a purple lamp
        {"  o s o o\n  o o o o\n", weaver, {}},
        {plain, weaver, {13}},
        {"  o t o o\n  o o o o\n", "legend: t = bv_thing1\nnet: 1,1 bv_thing1\n", {}, "bv_thing1 1"},
        {plain, "net: 1,1 bv_thing1\n", {9}},
        {"  o l o o\n  o o o o\n", "legend: l = bv_blackLabel\n", {6}},
        {"  o t o o\n  o o o o\n", "legend: t = redTnt\ntnt: -3\n", {10}},
        {"  o t o o\n  o o o o\n", "legend: t = redTnt\n", {6}},
        {"  o t o o\n  o o o o\n", "legend: t = redTnt\ntnt: 2,3 9\n", {}},
        {"  o t o o\n  o o o o\n", "legend: t = redTnt\ntnt: 9, 1,1 9\n", {10}},
        {plain, "tunnel: 1,1 3,1\n", {}, "home"},
        {plain, "", {4}, "home"},
        {plain, "", {4}, "bv_box1 2"},
        {plain, "gold: 2000000000\n", {9}},
        {plain, "belt: 1,1 3,1 3,3 1,3\n", {}},
        {plain, "belt: 1,1 3,1 3,3 2,3 2,1\n", {9}}, // crosses itself
        {plain, "sectors: 1-2,1-3 1, 3-4,1-3 2000000000\n", {9}},
        {plain, "sectors: 1-4,2-3 1, 1-4,1 2\n", {}},
        {plain, "sectors: 1-4,2-3 1, 1-4,1 2\ngenerators: 1-4,3\n", {9}}, // nothing falls into the second
        {"  o t o o\n  o o o o\n",
         "sectors: 1-2,1-3 1, 3-4,1-3 2\nlegend: t = bv_thing1\nnet: 4,1 bv_thing1\nthreshold: 1\n",
         {},
         "bv_thing1 1"},
        {"  o t o o\n  o o o o\n",
         "sectors: 1-2,1-3 1, 3-4,1-3 2\nlegend: t = bv_thing1\nnet: 4,1 bv_thing1\n",
         {9},
         "bv_thing1 1"}, // the boot never gets near the net
        {plain, "sectors: 1-2,1-3 1, 3-4,1-3 2\nevent: 1 redButterfly 4,1\n", {10}},
    };
    for (auto& [rows, more, wrong, goals, colours] : cases) {
        std::string text = "name: x\nmoves: 9\ncolours: " + colours + "\ngoals: " + goals + "\nboard:\n" +
                           rows + "  o o o o\n" + more;
        EXPECT_EQ(linesOf(text), wrong) << text;
    }
}

TEST(LevelText, survivesAnyMistake) {
    std::mt19937 random(1);
    std::vector<std::string> words{"2147483647", "-1", "|",         ",",         ">",
                                   "x",          "",   "bear_cell", "surprise:", "bears: 1 1x2\n"};
    // The blank before each line break makes the break stick to the word after it, so words put in
    // at random also split lines and start new ones.
    for (const std::string& word : Text::split(Text::replace(palmBay, "\n", " \n"), " "))
        words.push_back(word);
    for (int i = 0; i < 2000; ++i) {
        std::string text = palmBay;
        for (int changes = 0; changes < 3; ++changes) {
            // The text can't run empty: three changes take away at most five characters each, so
            // the remainder is well defined.
            size_t from = random() % text.size();
            text.replace(from, random() % 6, words[random() % words.size()]);
        }
        std::vector<LevelText::Problem> errors;
        std::vector<LevelText::Problem> warnings;
        bool isRead = LevelText::readPlayable(text, errors, warnings) != nullptr;
        EXPECT_EQ(isRead, errors.empty()) << text;
    }
}

}
