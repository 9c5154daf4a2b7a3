#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

static bool canFall(const GameState& board, int cell) {
    return movableType[board.blockType.cells[cell]] &&
           !(board.blockDecorator.cells[cell] & immobileDecorators);
}

static void shift(GameState& board, int from, int to) {
    board.blockType.cells[to] = std::exchange(board.blockType.cells[from], noBlock);
    board.blockDecorator.cells[to] = std::exchange(board.blockDecorator.cells[from], 0);
    board.movesToAction.cells[to] = std::exchange(board.movesToAction.cells[from], 0);
}

// Gravity never changes within a level, so the ways into each cell and the order of the falls are found once. No way is
// longer than the board has cells, or it leads in a circle.
void Simulation::findFeeds() {
    auto fallDirection = [&](intVec2 at) { return level_->gravityFallDirections[at.r][at.c]; };
    auto isOn = [](intVec2 at) { return onBoard(at.r, at.c); };
    auto isHole = [&](intVec2 at) { return level_->cellType[at.r][at.c] == hole; };
    auto sourceAt = [&](intVec2 at) { return isOn(at) && !isHole(at) ? at.r * numCols + at.c : -1; };

    for (int cell : cells_) {
        intVec2 at{cell % numCols, cell / numCols};
        Feed& feed = feeds_[cell];
        feed.isExit = bottoms_.has(cell);
        int direction = fallDirection(at);
        if (direction < 0) continue;
        intVec2 source = at + gravityToFallDir[direction];
        int flight = switches_.disableHoleFlythrough ? 0 : numCells;
        for (; flight > 0 && isOn(source) && isHole(source) && fallDirection(source) >= 0; --flight)
            source = source + gravityToFallDir[fallDirection(source)];
        feed.straight = sourceAt(source);
        for (int k : {0, 1}) feed.diagonals[k] = sourceAt(at + gravityToDiagonalFallDir[2 * direction + k]);
    }

    for (auto start = level_->startPositions.rbegin(); start != level_->startPositions.rend(); ++start) {
        intVec2 at = *start;
        for (int steps = 0; steps < numCells && isOn(at) && fallDirection(at) >= 0; ++steps) {
            if (!isHole(at)) fallOrder_.push_back(at.r * numCols + at.c);
            at = at + gravityToFallDir[fallDirection(at)];
        }
    }
}

void Simulation::collapse(GameState& board) {
    board.estimate.reset();
    // Where opposite gravities meet, a block could fall to and fro for ever; no other fall takes as many passes.
    bool moved = true;
    for (int pass = 0; moved && pass < 2 * numCells; ++pass) {
        moved = false;
        for (int cell : fallOrder_) {
            if (board.blockType.cells[cell] != noBlock) continue;
            int source = fallingInto(board, cell);
            if (source < 0) continue;
            shift(board, source, cell);
            if (feeds_[cell].isExit) releaseDuck(board, cell);
            moved = true;
        }
    }
}

// The cell whose block falls into an empty one, -1 when none does.
int Simulation::fallingInto(const GameState& board, int cell) const {
    const Feed& feed = feeds_[cell];
    for (int source : {feed.straight, feed.diagonals[0], feed.diagonals[1]})
        if (source >= 0 && canFall(board, source)) return source;
    return -1;
}

void Simulation::releaseDuck(GameState& board, int cell) const {
    int block = board.blockType.cells[cell];
    if (!isDuck(block)) return;
    addProgressToConditionType(board, block);
    board.currentScore += scoreForDuckable;
    board.blockType.cells[cell] = noBlock;
    board.blockDecorator.cells[cell] = 0;
}

void Simulation::collapseDucks(GameState& board) const {
    for (int cell : bottoms_)
        if (!(board.blockDecorator.cells[cell] & immobileDecorators)) releaseDuck(board, cell);
}

bool Simulation::canCollapseFrom(const GameState& board, int i, int j) const {
    int cell = i * numCols + j;
    return onBoard(i, j) && cells_.has(cell) && canFall(board, cell);
}

bool Simulation::canCollapse(const GameState& board) const {
    return std::ranges::any_of(cells_, [&](int cell) {
        return cell / numCols < numRows - 1 && board.blockType.cells[cell] == noBlock &&
               fallingInto(board, cell) >= 0;
    });
}

bool Simulation::canGenerate(const GameState& board) const {
    return std::ranges::any_of(tops_, [&](int cell) { return board.blockType.cells[cell] == noBlock; });
}

bool Simulation::canBeGeneratedOrCollapsedInto(const GameState& board, int i, int j) const {
    return i + 1 >= numRows || level_->cellType[i + 1][j] == hole || board.blockType[i + 1][j] == noBlock;
}

}
