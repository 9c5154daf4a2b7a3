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
    auto number = [](intVec2 at) { return at.r * numCols + at.c; };
    auto fallDirection = [&](intVec2 at) { return level_->gravityFallDirections[at.r][at.c]; };
    CellSet entrances;
    for (auto& [from, to] : level_->teleports) entrances.add(number(from));

    for (int cell : cells_) {
        intVec2 at{cell % numCols, cell / numCols};
        if (fallDirection(at) < 0) continue;
        Feed& feed = feeds_[cell];
        int straight = straightSource(at);
        if (straight >= 0 && !entrances.has(straight)) feed.straight = straight;
        for (int k : {0, 1}) {
            intVec2 source = at + gravityToDiagonalFallDir[2 * fallDirection(at) + k];
            if (canSlide(source, at)) feed.aside[1 + k] = number(source);
        }
    }
    for (auto& [from, to] : level_->teleports) { // before what is above
        Feed& feed = feeds_[number(to)];
        feed.aside[0] = std::exchange(feed.straight, number(from));
    }
    for (int cell : cells_) {
        int source = feeds_[cell].straight;
        if (source < 0) continue;
        intVec2 ahead = intVec2{source % numCols, source / numCols} +
                        gravityToFallDir[level_->gravityDirections.cells[source] & 3];
        if (feeds_[source].to < 0 || number(ahead) == cell) feeds_[source].to = cell;
    }

    // From the lowest cells upwards, all chains side by side.
    CellSet ordered;
    std::vector<intVec2> ends = level_->startPositions;
    for (int steps = 0; steps < numCells && !ends.empty(); ++steps) {
        std::erase_if(ends, [&](intVec2 at) { return !onBoard(at.r, at.c) || fallDirection(at) < 0; });
        for (intVec2& at : ends) {
            if (cells_.has(number(at)) && !ordered.has(number(at))) fallOrder_.push_back(number(at));
            ordered.add(number(at));
            at = at + gravityToFallDir[fallDirection(at)];
        }
    }
}

// The next cell against the fall, over holes that let blocks pass.
int Simulation::straightSource(intVec2 at) const {
    int direction = level_->gravityFallDirections[at.r][at.c];
    auto [dc, dr] = gravityToFallDir[direction];
    int side = dr < 0 ? directionUp : dr > 0 ? directionDown : dc < 0 ? directionLeft : directionRight;
    if (level_->cellBlockedDirections[at.r][at.c] >> side & 1) return -1;
    intVec2 source = at + gravityToFallDir[direction];
    auto isHole = [&](intVec2 at) { return level_->cellType[at.r][at.c] == hole; };
    while (!switches_.disableHoleFlythrough && onBoard(source.r, source.c) && isHole(source) &&
           level_->gravityFallDirections[source.r][source.c] >= 0)
        source = source + gravityToFallDir[direction];
    return onBoard(source.r, source.c) && !isHole(source) ? source.r * numCols + source.c : -1;
}

// Gravity leads there, and one of the two ways around the corner is free of walls.
bool Simulation::canSlide(intVec2 from, intVec2 to) const {
    if (!onBoard(from.r, from.c) || level_->cellType[from.r][from.c] == hole) return false;
    intVec2 step{to.c - from.c, to.r - from.r};
    auto* steps = &gravityToDiagonalFallDir[2 * (level_->gravityDirections[from.r][from.c] & 3)];
    if (!(step == steps[0]) && !(step == steps[1])) return false;
    int across = step.c < 0 ? directionLeft : directionRight,
        along = step.r < 0 ? directionUp : directionDown;
    auto hasWall = [&](intVec2 at, int side) {
        return level_->cellBlockedDirections[at.r][at.c] >> side & 1;
    };
    return !(hasWall(from, across) || hasWall(to, along ^ 1)) ||
           !(hasWall(from, along) || hasWall(to, across ^ 1));
}

// All blocks fall by one cell at a time, as on the real board: which ones slide depends on who has come to rest.
void Simulation::collapse(GameState& board) {
    board.estimate.reset();
    CellSet falling;
    board.landed = {};
    // Where opposite gravities meet, a block could fall to and fro for ever; no other fall takes as many steps.
    for (int step = 0; step < 2 * numCells; ++step) {
        CellSet moved;
        for (int cell : fallOrder_) {
            if (board.blockType.cells[cell] != noBlock) continue;
            int source = fallingInto(board, cell, falling | moved);
            if (source < 0) continue;
            auto& aside = feeds_[cell].aside;
            if (source == aside[1] || source == aside[2]) board.isLeftNext = !board.isLeftNext;
            shift(board, source, cell);
            if (exits_.has(cell)) releaseDuck(board, cell);
            moved.add(cell);
            board.landed.remove(source);
            board.landed.add(cell);
        }
        if (!moved && !falling) return;
        falling = moved;
    }
}

// The cell whose block enters an empty one now, -1 when none does. Blocks slide only into what nothing else will fill, and
// only when they are at rest and can't fall themselves.
int Simulation::fallingInto(const GameState& board, int cell, CellSet falling) const {
    int source = feeds_[cell].straight, last = cell;
    for (int steps = 0; source >= 0 && board.blockType.cells[source] == noBlock && steps < numCells; ++steps)
        last = std::exchange(source, feeds_[source].straight);
    if (source >= 0 ? canFall(board, source) : level_->generators.has(last))
        return last == cell ? source : -1;
    auto [above, right, left] = feeds_[cell].aside;
    if (board.isLeftNext) std::swap(left, right);
    for (int beside : {above, right, left}) {
        if (beside < 0 || !canFall(board, beside)) continue;
        int to = feeds_[beside].to;
        bool hasOtherWay = to >= 0 && to != cell && board.blockType.cells[to] == noBlock;
        return hasOtherWay || falling.has(beside) ? -1 : beside;
    }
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
    for (int cell : exits_)
        if (!(board.blockDecorator.cells[cell] & immobileDecorators)) releaseDuck(board, cell);
}

bool Simulation::canCollapseFrom(const GameState& board, int i, int j) const {
    int cell = i * numCols + j;
    return onBoard(i, j) && cells_.has(cell) && canFall(board, cell);
}

bool Simulation::canCollapse(const GameState& board) const {
    return std::ranges::any_of(cells_, [&](int cell) {
        return cell / numCols < numRows - 1 && board.blockType.cells[cell] == noBlock &&
               fallingInto(board, cell, {}) >= 0;
    });
}

bool Simulation::canGenerate(const GameState& board) const {
    return std::ranges::any_of(tops_, [&](int cell) { return board.blockType.cells[cell] == noBlock; });
}

bool Simulation::canBeGeneratedOrCollapsedInto(const GameState& board, int i, int j) const {
    return i + 1 >= numRows || level_->cellType[i + 1][j] == hole || board.blockType[i + 1][j] == noBlock;
}

}
