/*
 * Derives from the level what stays the same during play, and offers small services on boards:
 * counting progress towards goals, comparing empty cells, repairing boxes and printing. The
 * constructor gathers cells_ first, because the exits, the tops and the checks for empty cells
 * build on it.
 */
#include "level/adaptive/simulation/Simulation.h"

#include "engine/base/Text.h"

namespace game::simulation {

// The random generator is kept by reference and must outlive the Simulation. In the body only
// level_ is usable, as level has been moved from.
Simulation::Simulation(std::shared_ptr<const LevelTables> level, engine::Random& random, Switches switches)
    : level_(std::move(level)), random_(random), switches_(switches) {
    for (int cell = 0; cell < numCells; ++cell)
        if (level_->cellType.cells[cell] != hole) cells_.add(cell);
    for (int j = 0; j < numCols; ++j)
        if (CellSet column = cells_ & CellSet::column(j)) {
            exits_.add(column.first());
            tops_.add(column.last());
        }
    // Exits given by the level replace the lowest cells of the columns; they aren't added to them.
    if (level_->exits) exits_ = level_->exits;
    findFeeds();
}

void Simulation::addProgressToConditionType(GameState& board, int conditionType, int delta) const {
    int goal = level_->countsAs[conditionType];
    for (size_t k = 0; k < level_->winConditions.size(); ++k)
        if (level_->winConditions[k] == goal) {
            // Tested before the progress is added, so the hit that completes a goal still serves
            // it, but later ones don't. With a multiplier of 1, a delta of 1 and a denominator of
            // 20 add 0.05.
            servesGoal_ |= board.winConditionProgresses[k] < 1;
            board.winConditionProgresses[k] +=
                board.progressMultiplier * (static_cast<float>(delta) / level_->winConditionDenominator[k]);
        }
}

bool Simulation::isHaveEmptyCells(const GameState& board) const {
    return std::ranges::any_of(cells_, [&](int cell) { return board.blockType.cells[cell] == noBlock; });
}

bool Simulation::emptyCellsGreater(const GameState& board, const GameState& b) const {
    // Also true when both boards are empty in the same cells. Holes don't count.
    return std::ranges::none_of(cells_, [&](int cell) {
        return b.blockType.cells[cell] == noBlock && board.blockType.cells[cell] != noBlock;
    });
}

void Simulation::fix(GameState& board) {
    for (int cell : CellSet::all()) {
        int layers = (board.blockDecorator.cells[cell] & boxDecorator) >> boxBase;
        if (board.blockType.cells[cell] != noBlock || !layers) continue;
        // Two layers give box1Block + 1. The whole decorator is then cleared, so the layers don't
        // count twice.
        board.blockType.cells[cell] = box1Block - 1 + layers;
        board.blockDecorator.cells[cell] = 0;
    }
}

std::string Simulation::toString(const GameState& board) const {
    std::string text;
    // The highest row is printed first, so row 0 ends up at the bottom.
    for (int i = numRows - 1; i >= 0; --i) {
        for (int j = 0; j < numCols; ++j) {
            if (level_->cellType[i][j] == hole) {
                text += "##### ";
                continue;
            }
            int decorator = board.blockDecorator[i][j], layers = (decorator & boxDecorator) >> boxBase;
            int ice = board.cellDecorator[i][j] & iceCurrentDecorator;
            // The first that applies wins, so box layers hide the rest; two layers show as c.
            char32_t cover = layers                                      ? U'a' + layers
                             : decorator & tornadoDecorator              ? U'O'
                             : decorator & wreckageAfterTornadoDecorator ? U'o'
                             : decorator & plagueDecorator               ? U'%'
                                                                         : U' ';
            char32_t hits = board.movesToAction[i][j] ? U'0' + board.movesToAction[i][j] : U' ';
            text += engine::Text::format("{0,-2}{1}{2}{3} ", board.blockType[i][j],
                                         engine::Text::fromLetters({&cover, 1}), ice ? char('@' + ice) : ' ',
                                         engine::Text::fromLetters({&hits, 1}));
        }
        text += '\n';
    }
    text += "\nProgress: {";
    for (float progress : board.winConditionProgresses) text += engine::Text::toText(progress) + ' ';
    return text + "}\n";
}

}
