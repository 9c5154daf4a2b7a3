/*
 * Breaths start at generators that have a cell and move on with each call of step, which the
 * caller repeats until it returns false. front_ holds the positions to play next, waiting_ those
 * where a breath has stopped, and usedByAnimation_ keeps a breath from entering a position again.
 * The sector is held by reference and must outlive the animation.
 */
#include "level/session/WindAnimation.h"

namespace game {

WindAnimation::WindAnimation(const InGameGrid& grid, int mode) : sector_(grid.currentSector()), mode_(mode) {
    for (auto& position : sector_.allCellPositionList())
        if (position->generator && position->hasCell()) enter(position);
}

bool WindAnimation::isFree(const Ref<CellPosition>& position) const {
    return position && position->hasCell() && !usedByAnimation_.contains(position.get());
}

void WindAnimation::enter(const Ref<CellPosition>& position) {
    usedByAnimation_.insert(position.get());
    front_.push_back(position);
}

bool WindAnimation::step() {
    // When nothing moves, the latest waiting position that is still free starts by itself;
    // otherwise a wait that no breath passes would never end.
    while (front_.empty() && !waiting_.empty()) {
        auto next = waiting_.back();
        waiting_.pop_back();
        if (isFree(next)) enter(next);
    }
    // Empties front_ first, so what wake and goOn add is played in the next step, not in this one.
    for (auto& position : std::exchange(front_, {})) {
        wake(*position);
        position->playWindAnimation();
        goOn(*position);
    }
    return !front_.empty() || !waiting_.empty();
}

// Those that wait in its column or row go along.
void WindAnimation::wake(const CellPosition& passing) {
    std::erase_if(waiting_, [&](auto& position) {
        bool isPassed =
            position->gravityDir == passing.gravityDir &&
            (position->globalCol == passing.globalCol || position->globalRow == passing.globalRow);
        // A passed position stops waiting even if another breath has already used it.
        if (isPassed && isFree(position)) enter(position);
        return isPassed;
    });
}

void WindAnimation::goOn(const CellPosition& from) {
    auto beside = [&](GravityDir way) {
        return sector_.getCellPositionForced(sector_.toLocal(from) + gravityToFallDir[int(way)]);
    };
    auto next = beside(from.gravityDir);
    // If the way along gravity is blocked, used or off the sector, the breath tries the position
    // that blocks fall to from here.
    if (!isFree(next)) next = from.cpFallTo;
    if (!isFree(next)) return;
    if (mode_ == 2 ? next->fallDir.has_value() : next->gravityDir == from.gravityDir) return enter(next);
    // Mode 3 waits beside the present position, in the direction that gravity has after the turn.
    // If there is no position, the breath just ends.
    if (auto stop = mode_ == 3 ? beside(next->gravityDir) : next) waiting_.push_back(stop);
}

}
