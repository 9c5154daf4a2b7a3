/*
 * Checks that a level can be written back as text with as few changed lines as possible.
 * `LevelText::write` gets the board and the former text, keeps the lines that still hold, comments
 * and spacing included, and adds or replaces the rest. What the text can't express gives an empty
 * string and an error that names it. Most of the tests read a text, change the board by hand and
 * compare the new text with the old one through `newLines`; the first runs over the level files in
 * `content`.
 */
#include "engine/base/Text.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "models/ingame/LevelText.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace game {

namespace {

std::string contentOf(const std::filesystem::path& path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator(file), {}};
}

// The board as it comes back from a server.
std::shared_ptr<InGameModel> sent(const InGameModel& board) {
    // The way through JSON text leaves just what the JSON holds, so the writer can't lean on
    // anything else that reading the text put into the model.
    return InGameModelJsonStrategy::read(JSONNode::parse(InGameModelJsonStrategy::write(board).toString()));
}

std::string errorsOf(const std::vector<LevelText::Problem>& errors) {
    std::string all;
    for (auto& error : errors) all += std::to_string(error.line) + ": " + error.text + "\n";
    return all;
}

}

TEST(LevelWriter, leavesEachShippingLevelAsItIs) {
    int count = 0;
    // The path is relative: the test has to run in the directory that holds `content`.
    for (auto& entry : std::filesystem::recursive_directory_iterator("content")) {
        if (entry.path().extension() != ".level") continue;
        std::string text = contentOf(entry.path());
        std::vector<LevelText::Problem> errors;
        auto board = LevelText::read(text, errors);
        ASSERT_TRUE(board) << entry.path();
        EXPECT_EQ(LevelText::write(*sent(*board), text, errors), text) << entry.path() << errorsOf(errors);
        // An empty former text makes the writer choose the layout itself. The result may differ
        // from the file, but written once more on top of itself it must stay the same.
        std::string fresh = LevelText::write(*board, "", errors);
        EXPECT_EQ(LevelText::write(*board, fresh, errors), fresh) << entry.path() << errorsOf(errors);
        ++count;
    }
    // Without this the test would pass if the directory held no levels.
    EXPECT_GT(count, 100);
}

namespace {

const std::string reef = R"(# A reef, see the sketch
name: Reef   # of the second week
goals: bv_box1 3, cell bv_ice1 2
moves: 20

colours: red green blue
wall: 1,1 up, 2,1 up
legend: j = bv_chain2 + redBlock
board:
    o  o  o  # the upper one: free
    1  1  1
    j  o  o
# Below
ground:
    .  .  .
    i  i  .
)";

// What `git diff` would show: the lines that are new.
std::vector<std::string> newLines(const std::string& before, const std::string& now) {
    auto old = Text::split(before, "\n"), lines = Text::split(now, "\n");
    // A line counts as old if it occurs anywhere in the former text. Lines that were removed,
    // moved or doubled therefore don't show up here.
    std::erase_if(lines, [&](auto& line) { return std::ranges::count(old, line) > 0; });
    return lines;
}

template<class T> int idOf(std::vector<std::shared_ptr<T>>& bank, const std::string& view) {
    auto model =
        std::dynamic_pointer_cast<T>(InGameModelsCollection::instance().getModel(std::string_view(view)));
    // The bank grows with each call, so further calls on it get further ids. The view must belong
    // to the kind `T`, or the cast gives null.
    model->id = 5000 + int(bank.size());
    bank.push_back(model);
    return model->id;
}

}

TEST(LevelWriter, changesTheLinesAloneThatSaySomethingElse) {
    struct {
        std::function<void(InGameModel&)> change;
        std::vector<std::string> lines;
    } cases[]{
        {[](auto& board) {
             board.getCellPositionByCoordinates(2, 0)->blockStack = {idOf(board.blockBank, "bv_box2")};
         },
         {"    j  o  2"}},
        {[](auto& board) {
             board.getCellPositionByCoordinates(1, 0)->blockStack = {
                 idOf(board.blockBank, "lanternBlockView")};
         },
         {"legend: j = bv_chain2 + redBlock, l = lanternBlockView", "    j  l  o"}},
        {[](auto& board) {
             // The ground has two lines for a board of three rows and starts at the top, so row 1
             // is its last line, `i  i  .`, and column 2 the dot.
             auto& cells = board.getCellPositionByCoordinates(2, 1)->cellStack;
             cells.insert(cells.begin(), idOf(board.cellBank, "bv_ice1"));
         },
         {"    i  i  i"}},
        {[](auto& board) { std::erase(board.cellPositionModels, board.getCellPositionByCoordinates(2, 0)); },
         {"    j  o  -"}},
        {[](auto& board) { board.name = "Atoll"; }, {"name: Atoll   # of the second week"}},
        {[](auto& board) { board.attempts = 3; }, {"attempts: 3"}},
        {[](auto& board) { board.getCellPositionByCoordinates(0, 0)->gravityDir = GravityDir::Left; },
         {"gravity: 1,1 left"}},
        {[](auto& board) {
             // No line of the text describes this block, so the writer makes up an element, named
             // after the kind and its three lives, and a letter for it. As `j` is taken, it
             // becomes `J`.
             auto block = std::make_shared<JellyBlockModel>();
             block->type = "jellyBlock", block->view = "jellyBlockView", block->lifeCount = 3,
             block->id = 7000;
             block->damageByPass = true;
             board.blockBank.push_back(block);
             board.getCellPositionByCoordinates(1, 0)->blockStack = {7000};
         },
         {"element: jelly3 = jellyBlockView, lifeCount=3", "legend: j = bv_chain2 + redBlock, J = jelly3",
          "    j  J  o"}},
    };
    for (auto& [change, lines] : cases) {
        std::vector<LevelText::Problem> errors;
        // Each case reads the board afresh, so the changes don't add up.
        auto board = sent(*LevelText::read(reef, errors));
        change(*board);
        std::string text = LevelText::write(*board, reef, errors);
        EXPECT_EQ(newLines(reef, text), lines) << errorsOf(errors) << text;
        EXPECT_EQ(LevelText::write(*board, text, errors), text);
    }
}

TEST(LevelWriter, refusesByNameWhatTheTextHasNoWordFor) {
    const std::pair<std::function<void(InGameModel&)>, const char*> cases[]{
        {[](auto& board) {
             board.voidCells = {{0, 0}};
         },
         "void cells"},
        {[](auto& board) { board.hints.emplace_back(); }, "hints of the older form"},
        {[](auto& board) {
             board.winConditionModels.push_back(std::make_shared<ScoreWinConditionModel>());
             board.winConditionModels.back()->type = "winConditionScoresOnStars";
             board.winConditionModels.back()->required = true;
         },
         "winConditionScoresOnStars"},
        {[](auto& board) { board.generationRulesModels[0]->maxOnGrid = 3; }, "generators"},
        {[](auto& board) { board.getCellPositionByCoordinates(1, 0)->blockStack = {9999}; }, "9999"},
        {[](auto& board) { board.getCellPositionByCoordinates(1, 0)->cellStack.clear(); }, "column 2, row 1"},
        {[](auto& board) {
             for (auto& cell : board.cellBank)
                 if (auto wall = std::dynamic_pointer_cast<WallCellModel>(cell)) wall->shuffleLockBit = 3;
         },
         "a wall"},
        {[](auto& board) {
             board.spawnCellPositions.push_back({2, 7});
         },
         "3,8"},
        {[](auto& board) { board.name = "Two\nlines"; }, ""},
    };
    for (auto& [change, name] : cases) {
        std::vector<LevelText::Problem> errors;
        auto board = LevelText::read(reef, errors);
        change(*board);
        EXPECT_EQ(LevelText::write(*board, reef, errors), "") << name;
        // Positions are reported counting from 1, so {2, 7} becomes "3,8". An empty `name` is
        // found in any text; for the name with a line break the empty result above is the whole
        // check.
        EXPECT_NE(errorsOf(errors).find(name), std::string::npos) << errorsOf(errors);
    }
}

TEST(LevelWriter, keepsBearsWhereTheGroundLetsThemHide) {
    std::string text = Text::replace(reef, "cell bv_ice1 2", "cell bear_cell 1") + "bears: 1 2x1\n";
    std::vector<LevelText::Problem> errors;
    auto board = LevelText::read(text, errors);
    ASSERT_TRUE(board) << errorsOf(errors);
    auto& cells = board->getCellPositionByCoordinates(2, 1)->cellStack;
    cells.insert(cells.begin(), board->getCellModel("bv_ice1")->id); // the bears may now hide there, too
    EXPECT_EQ(newLines(text, LevelText::write(*board, text, errors)),
              std::vector<std::string>{"    i  i  i"});
    // The `bears` line names no places, so the writer accepts the ones that follow from the
    // ground. A list shortened by hand can't be told in the text and has to be refused, or the
    // choice would be lost.
    board->bearAreas[0].allowedCols.resize(1);
    EXPECT_EQ(LevelText::write(*board, text, errors), "") << "somebody has chosen the place by hand";
}

}
