#include "models/ingame/LevelText.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "models/ingame/InGameModelValidator.h"

#include <gtest/gtest.h>

namespace game {

namespace {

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
)";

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
    EXPECT_EQ(level->newHints.at(0).unlockedCellPos, (std::vector<IntVector2>{{0, 0}, {1, 0}}));
    EXPECT_EQ(level->newHints[0].visibleCellPos.size(), 3u);
    EXPECT_TRUE(InGameModelValidator::validateModel(*level).isValid());
    std::string json = InGameModelJsonStrategy::write(*level).toString();
    auto again = InGameModelJsonStrategy::read(JSONNode::parse(json));
    ASSERT_TRUE(again);
    EXPECT_EQ(InGameModelJsonStrategy::write(*again).toString(), json);
}

TEST(LevelText, namesMistakesWithTheirLines) {
    std::vector<LevelText::Problem> errors;
    EXPECT_FALSE(LevelText::read(
        "name: x\nmoves: many\ngoals: redBlock\ncolours: pink\nboard:\n  o ?\nwall: 9,9 up\nfoo: 1\n",
        errors));
    std::vector<int> lines;
    for (auto& error : errors) lines.push_back(error.line);
    std::ranges::sort(lines);
    EXPECT_EQ(lines, (std::vector{0, 2, 3, 4, 6, 7, 8}));
}

// A level that could not be played, or would take the packer with it.
TEST(LevelText, refusesWhatCannotBePlayed) {
    const std::string good =
        "name: x\nmoves: 9\ngoals: redBlock 5\ncolours: red green\nboard:\n  o o\n  o o\n";
    auto linesOf = [](const std::string& text) {
        std::vector<LevelText::Problem> errors;
        bool isRead = LevelText::read(text, errors) != nullptr;
        EXPECT_EQ(isRead, errors.empty());
        std::set<int> lines;
        for (auto& error : errors) lines.insert(error.line);
        return lines;
    };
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
    EXPECT_EQ(linesOf(good + "surprise: 1-2147483647 bigBombBlockView\n"), std::set{8});
    EXPECT_EQ(linesOf(good + "legend: q = bv_icee\nbears: 1 1x2\nground:\n  q q\n  i i\n"), std::set{11});
}

TEST(LevelText, survivesAnyMistake) {
    std::mt19937 random(1);
    std::vector<std::string> words{"2147483647", "-1", "|",         ",",         ">",
                                   "x",          "",   "bear_cell", "surprise:", "bears: 1 1x2\n"};
    for (const std::string& word : Text::split(Text::replace(palmBay, "\n", " \n"), " "))
        words.push_back(word);
    for (int i = 0; i < 2000; ++i) {
        std::string text = palmBay;
        for (int changes = 0; changes < 3; ++changes) {
            size_t from = random() % text.size();
            text.replace(from, random() % 6, words[random() % words.size()]);
        }
        std::vector<LevelText::Problem> errors;
        bool isRead = LevelText::read(text, errors) != nullptr;
        EXPECT_EQ(isRead, errors.empty()) << text;
    }
}

}
