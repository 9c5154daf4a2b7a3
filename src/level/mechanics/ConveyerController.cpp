/*
 * Builds belts from the level's conveyer nodes and turns one of them per act(), taking them in
 * rotation. act() needs at least one belt, which isAwake() tells.
 */
#include "level/mechanics/ConveyerController.h"

namespace game {

DESCRIBE(ConveyerController) { d.base<GridBuilderExtension>().tag("place", "1"); }

void ConveyerController::build(const InGameModel& level) {
    RestRule::build(level);
    auto& sector = grid()->currentSector();
    for (auto& model : level.conveyers) {
        CellPositions belt;
        for (auto& [column, row] : model->conveyerNodes)
            if (auto position = sector.getCellPositionForced(column, row);
                position && !std::ranges::count(belt, position)) // each counts once, or its content gets lost
                belt.push_back(position);
        // turnBelt() takes the last position of a belt, so an empty one must not get in.
        if (model->conveyerNodes.size() < 2 || belt.empty()) continue;
        for (auto& position : belt) position->inConveyer = true;
        belts_.push_back(std::move(belt));
    }
}

double ConveyerController::act() {
    startSteplet(turnBelt(belts_[next_]));
    next_ = (next_ + 1) % belts_.size();
    return turn;
}

// Locked until they have arrived, so that nothing falls or matches on the way.
Steplet ConveyerController::turnBelt(const CellPositions& belt) {
    std::vector<Lock> locks;
    for (auto& position : belt) locks.push_back(position->lock());
    // The last content is lifted first to free the way round. On a belt A, B, C, A receives what C
    // had, B what A had and C what B had; C's own content is already gone by its turn, hence the
    // empty one there.
    auto travelling = belt.back()->takeContent();
    for (auto& position : belt) {
        auto next = position == belt.back() ? CellPosition::Content() : position->takeContent();
        position->putContent(std::move(travelling), turn);
        travelling = std::move(next);
    }
    co_yield Seconds{turn};
}

}
