#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

// Gravity never changes within a level, so the ways into each cell and the order of the falls are found once. No way is
// longer than the board has cells, or it leads in a circle.
void Simulation::findFeeds() {
    auto number = [](intVec2 at) { return at.r * numCols + at.c; };
    auto fallDirection = [&](intVec2 at) { return level_->gravityFallDirections[at.r][at.c]; };
    for (auto& [from, to] : level_->teleports) entrances_.add(number(from));

    for (int cell : cells_) {
        intVec2 at{cell % numCols, cell / numCols};
        if (fallDirection(at) < 0) continue;
        Feed& feed = feeds_[cell];
        int straight = straightSource(at);
        if (straight >= 0 && !entrances_.has(straight)) feed.straight = straight;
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

}
