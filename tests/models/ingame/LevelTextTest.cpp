#include "models/ingame/LevelText.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "models/ingame/InGameModelValidator.h"

#include <gtest/gtest.h>

namespace game {

TEST(LevelText, drawsABoard) {
    std::vector<LevelText::Problem> errors;
    auto level = LevelText::read(R"(# A bay with two boxes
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
)",
                                 errors);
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

}
