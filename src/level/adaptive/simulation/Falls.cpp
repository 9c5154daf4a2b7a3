#include "level/adaptive/simulation/BoardMasks.h"
#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

namespace {

// As the real board lets them fall. A frame is a sixtieth of a second, speeds are in cells a frame.
constexpr float startSpeed = 3 / 60.f, acceleration = 32 / 3600.f, maxSpeed = 15 / 60.f;
constexpr int fallingDelay = 2; // from a cell's becoming free to the start of the next block
constexpr int teleportTime = 9;
constexpr int matchInterval = 6;         // from one look for matches to the next
constexpr int burst = 7, slowBurst = 16; // until their cells are free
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

// Which blocks slide depends on who has come to rest when, so all goes frame by frame.
class Simulation::Falls {
public:
    Falls(Simulation& rules, GameState& board) : rules_(rules), board_(board) {
        board.estimate.reset();
        board.landed = {};
        for (int cell = 0; cell < numCells; ++cell) freeSince_[cell] = isEmpty(cell) ? 0 : taken;
    }

    // Until nothing moves.
    void run(bool withMatches, const std::function<void(int)>& enter = {}) {
        for (; frame_ < longestFall; ++frame_) {
            if (withMatches && hasChanged_ && frame_ >= nextMatch_) match();
            if (frame_ >= nextLook_) startFalls(enter);
            if (!count_ && nextLook_ == never && !(withMatches && hasChanged_)) return;
            int left = 0;
            for (int k = 0; k < count_; ++k)
                if (advance(falling_[k])) falling_[left++] = falling_[k];
            count_ = left;
        }
    }

private:
    static constexpr int taken = -1, never = longestFall;

    bool isEmpty(int cell) const { return board_.blockType.cells[cell] == noBlock; }
    void begin(Falling block) {
        falling_[count_++] = block;
        moving_.add(block.cell);
        nextLook_ = frame_ + 1;
        hasChanged_ = true;
    }

    void match();
    bool isJoined(int cell) const;
    void startFalls(const std::function<void(int)>& enter);
    bool advance(Falling& block);

    Simulation& rules_;
    GameState& board_;
    int frame_ = fallingDelay, nextMatch_ = 0;
    int nextLook_ = 0;       // for blocks that can fall: a cell has become free, or a block has landed
    bool hasChanged_ = true; // since the last look for matches
    std::array<int, numCells> freeSince_, closedUntil_{};
    CellSet moving_, closed_;
    std::array<Falling, numCells> falling_;
    int count_ = 0;
};

// What rests bursts, and its cells stay closed for a while.
void Simulation::Falls::match() {
    hasChanged_ = false;
    nextMatch_ = frame_ + matchInterval;
    CellSet resting = rules_.cells_ - moving_ - closed_;
    for (int cell : resting)
        if (isJoined(cell)) {
            resting.remove(cell);
            hasChanged_ = true;
        }
    CellTable<uint8_t> before = board_.blockType;
    rules_.blow(board_, BoardMasks(board_), resting);
    board_.storeLastMove(noMove, noMove, noMove, noMove);
    for (int cell : rules_.damagedCells_) {
        if (board_.blockType.cells[cell] == before.cells[cell]) continue;
        closed_.add(cell);
        closedUntil_[cell] = frame_ + (rules_.slowCells_.has(cell) ? slowBurst : burst);
        nextLook_ = frame_;
    }
}

// Soon by a block of its own kind, for which the match waits.
bool Simulation::Falls::isJoined(int cell) const {
    int source = rules_.feeds_[cell].straight;
    for (int steps = 0; source >= 0 && isEmpty(source) && steps < numCells; ++steps)
        source = rules_.feeds_[source].straight;
    return source >= 0 && moving_.has(source) &&
           board_.blockType.cells[source] == board_.blockType.cells[cell];
}

void Simulation::Falls::startFalls(const std::function<void(int)>& enter) {
    nextLook_ = never;
    for (int cell : closed_)
        if (closedUntil_[cell] <= frame_) {
            closed_.remove(cell);
            hasChanged_ = true;
        } else {
            nextLook_ = std::min(nextLook_, closedUntil_[cell]);
        }
    for (int cell : rules_.fallOrder_) {
        int& since = freeSince_[cell];
        if (!isEmpty(cell)) {
            since = taken;
            continue;
        }
        if (since == taken) since = frame_;
        if (closed_.has(cell)) continue;
        auto& feed = rules_.feeds_[cell];
        if (enter && rules_.level_->generators.has(cell)) {
            enter(cell);
            if (isEmpty(cell)) continue;
            Falling block{cell, 1};
            for (int k = 0; k < count_; ++k) // as fast as the one before it
                if (rules_.feeds_[falling_[k].cell].straight == cell)
                    block.speed = std::max(block.speed, falling_[k].speed);
            begin(block);
            continue;
        }
        int source = rules_.fallingInto(board_, cell, closed_);
        if (source < 0 || moving_.has(source) || closed_.has(source)) continue;
        if (frame_ < since + fallingDelay) {
            nextLook_ = std::min(nextLook_, since + fallingDelay);
            continue;
        }
        if (source == feed.aside[1] || source == feed.aside[2]) board_.isLeftNext = !board_.isLeftNext;
        bool isTeleported = source == feed.straight && rules_.entrances_.has(source);
        shift(board_, source, cell);
        begin(isTeleported ? Falling{cell, 0, startSpeed, teleportTime}
                           : Falling{cell, distance(source, cell)});
    }
}

// False when the block has landed, or was hit on its way.
bool Simulation::Falls::advance(Falling& block) {
    if (block.waits > 0) return --block.waits, true;
    block.speed = std::min(block.speed + acceleration, maxSpeed);
    block.left -= block.speed;
    if (block.left > 0 && !isEmpty(block.cell)) return true;
    nextLook_ = frame_ + 1;
    hasChanged_ = true;
    moving_.remove(block.cell);
    if (isEmpty(block.cell)) return false;
    int next = rules_.feeds_[block.cell].to;
    if (next < 0 || !isEmpty(next) || closed_.has(next) || rules_.entrances_.has(block.cell)) {
        if (rules_.exits_.has(block.cell)) rules_.releaseDuck(board_, block.cell);
        return false;
    }
    shift(board_, block.cell, next);
    moving_.add(next);
    block.left += distance(block.cell, next);
    block.cell = next;
    return true;
}

void Simulation::collapse(GameState& board, const std::function<void(int)>& enter) {
    Falls(*this, board).run(false, enter);
}

void Simulation::settle(GameState& board) { Falls(*this, board).run(true); }

// The cell whose block is the next to enter an empty one, -1 when none does. Blocks slide only into what nothing else will
// fill, and only when they can't fall themselves.
int Simulation::fallingInto(const GameState& board, int cell, CellSet closed) const {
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
        bool hasOtherWay = to >= 0 && to != cell && board.blockType.cells[to] == noBlock && !closed.has(to);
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
