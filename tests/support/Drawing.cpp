/*
 * Turns a level drawn as text into the level and board that the simulation works on. The
 * constructor reads plain block numbers, fromText() also covers, ice and hits. Both take the top
 * row first, while row 0 of the board is the lowest, and both end by placing the generators, which
 * need the holes to be known.
 */
#include "tests/support/Drawing.h"

#include "engine/base/Text.h"

namespace game::simulation {

Drawing::Drawing(std::vector<Goal> goals, std::string_view rows) {
    for (Goal goal : goals) {
        level->winConditions.push_back(goal.condition);
        level->winConditionDenominator.push_back(goal.amount);
        level->haveCarpetCondition |= goal.condition == carpetCondition;
    }
    int conditions = static_cast<int>(goals.size());
    board.winConditionProgresses = board.winConditionMinTargteProgress = ConditionValues(conditions);
    board.winConditionMaxTargteProgress = ConditionValues(conditions, 1);
    level->gravityFallDirections.cells.fill(2);
    for (int j = 0; j < numCols; ++j) level->startPositions.push_back({j, 0});

    auto lines = engine::Text::split(rows, "\n");
    for (size_t line = 0; line < lines.size(); ++line) {
        std::istringstream cells(lines[line]);
        // Of three lines the first becomes row 2 and the last row 0.
        int i = static_cast<int>(lines.size() - line) - 1, j = 0;
        for (std::string cell; cells >> cell; ++j) {
            level->cellType[i][j] = cell == "#" ? hole : nonHole;
            board.blockType[i][j] = engine::Text::parse<int>(cell).value_or(noBlock);
        }
    }
    letBlocksIn();
}

// New blocks enter at the highest cell of each column that isn't a hole; a column of holes gets no
// generator.
void Drawing::letBlocksIn() {
    for (int j = 0; j < numCols; ++j)
        for (int i = numRows - 1; i >= 0; --i)
            if (level->cellType[i][j] != hole) {
                level->generators.add(i * numCols + j);
                break;
            }
}

Drawing Drawing::fromText(std::vector<Goal> goals, const std::vector<std::string>& rows) {
    Drawing drawing(std::move(goals), "");
    auto& [level, board] = drawing;
    for (int i = 0; i < numRows; ++i) {
        // A cell takes six characters: two for the block, then cover, ice, hits and a blank, as in
        // "3 cB2 ". The added spaces make up for blanks missing at the end of a row. Spaces count
        // once the first number is read.
        std::istringstream row(rows[numRows - 1 - i] + "     ");
        for (int j = 0; j < numCols; ++j) {
            char cover = ' ', ice = ' ', hits = ' ', blank;
            if (row.peek() == '#') {
                row.ignore(6);
                continue;
            }
            int block;
            row >> block >> std::noskipws;
            if (block < 10) row.get(blank);
            row >> cover >> ice >> hits >> blank;
            level->cellType[i][j] = nonHole;
            board.blockType[i][j] = block;
            board.movesToAction[i][j] = hits == ' ' ? 0 : hits - '0';
            // The ice is counted from '@', so 'B' is 2, and is written twice: as the beginning and
            // as the present value.
            if (ice != ' ') board.cellDecorator[i][j] = (ice - '@') << iceBeginBase | (ice - '@');
            board.blockDecorator[i][j] = cover == 'O'   ? tornadoDecorator
                                         : cover == '%' ? plagueDecorator
                                         : cover == ' ' ? 0
                                                        : (cover - 'a') << boxBase;
        }
    }
    drawing.letBlocksIn();
    return drawing;
}

}
