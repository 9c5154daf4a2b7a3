#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

namespace {

// As the real board lets them fall. A frame is a sixtieth of a second, speeds are in cells a frame.
constexpr float startSpeed = 3 / 60.f, acceleration = 32 / 3600.f, maxSpeed = 15 / 60.f;
constexpr int fallingDelay = 2; // from a cell's becoming free to the start of the next block
constexpr int teleportTime = 9;
constexpr int longestFall = 1000; // where opposite gravities meet, a block could go to and fro for ever

struct Falling {
    int cell;
    float left; // of the way there
    float speed = startSpeed;
    int waits = 0; // frames
};

bool canFall(const GameState& board, int cell) {
    return movableType[board.blockType.cells[cell]] &&
           !(board.blockDecorator.cells[cell] & immobileDecorators);
}

void shift(GameState& board, int from, int to) {
    board.blockType.cells[to] = std::exchange(board.blockType.cells[from], noBlock);
    board.blockDecorator.cells[to] = std::exchange(board.blockDecorator.cells[from], 0);
    board.movesToAction.cells[to] = std::exchange(board.movesToAction.cells[from], 0);
    board.landed.remove(from);
    board.landed.add(to);
}

float distance(int from, int to) {
    return std::hypot(float(from / numCols - to / numCols), float(from % numCols - to % numCols));
}

}

// Which blocks slide depends on who has come to rest when, so this goes frame by frame. The cells are looked through only
// when one of them has become free or a block has landed.
void Simulation::collapse(GameState& board, const std::function<void(int)>& enter) {
    board.estimate.reset();
    board.landed = {};
    constexpr int taken = -1, never = longestFall;
    std::array<int, numCells> freeSince;
    for (int cell = 0; cell < numCells; ++cell) freeSince[cell] = board.blockType.cells[cell] ? taken : 0;
    std::array<Falling, numCells> falling;
    int count = 0, nextLook = fallingDelay;
    CellSet moving;

    auto look = [&](int frame) {
        nextLook = never;
        for (int cell : fallOrder_) {
            int& since = freeSince[cell];
            if (board.blockType.cells[cell] != noBlock) {
                since = taken;
                continue;
            }
            if (since == taken) since = frame;
            if (enter && level_->generators.has(cell)) {
                enter(cell);
                if (board.blockType.cells[cell] == noBlock) continue;
                Falling block{cell, 1};
                for (int k = 0; k < count; ++k) // as fast as the one before it
                    if (feeds_[falling[k].cell].straight == cell)
                        block.speed = std::max(block.speed, falling[k].speed);
                falling[count++] = block;
                moving.add(cell);
                nextLook = frame + 1;
                continue;
            }
            int source = fallingInto(board, cell);
            if (source < 0 || moving.has(source)) continue;
            if (frame < since + fallingDelay) {
                nextLook = std::min(nextLook, since + fallingDelay);
                continue;
            }
            auto& feed = feeds_[cell];
            if (source == feed.aside[1] || source == feed.aside[2]) board.isLeftNext = !board.isLeftNext;
            bool isTeleported = source == feed.straight && entrances_.has(source);
            falling[count++] = isTeleported ? Falling{cell, 0, startSpeed, teleportTime}
                                            : Falling{cell, distance(source, cell)};
            shift(board, source, cell);
            moving.add(cell);
            nextLook = frame + 1;
        }
    };
    // False when the block has landed.
    auto advance = [&](Falling& block, int frame) {
        if (block.waits > 0) return --block.waits, true;
        block.speed = std::min(block.speed + acceleration, maxSpeed);
        block.left -= block.speed;
        if (block.left > 0) return true;
        nextLook = frame + 1;
        moving.remove(block.cell);
        int next = feeds_[block.cell].to;
        if (next < 0 || board.blockType.cells[next] != noBlock || entrances_.has(block.cell)) {
            if (exits_.has(block.cell)) releaseDuck(board, block.cell);
            return false;
        }
        shift(board, block.cell, next);
        moving.add(next);
        block.left += distance(block.cell, next);
        block.cell = next;
        return true;
    };
    for (int frame = fallingDelay; frame < longestFall; ++frame) {
        if (frame >= nextLook) look(frame);
        if (!count && nextLook == never) return;
        int left = 0;
        for (int k = 0; k < count; ++k)
            if (advance(falling[k], frame)) falling[left++] = falling[k];
        count = left;
    }
}

// The cell whose block is the next to enter an empty one, -1 when none does. Blocks slide only into what nothing else will
// fill, and only when they can't fall themselves.
int Simulation::fallingInto(const GameState& board, int cell) const {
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
        return hasOtherWay ? -1 : beside;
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
