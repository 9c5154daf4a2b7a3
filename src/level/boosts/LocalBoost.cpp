#include "level/boosts/LocalBoost.h"

#include "level/session/GridInputController.h"

namespace game {

DESCRIBE(LocalBoost) { d.base<Boost>(); }

void LocalBoost::onActivate() {
    auto level = session();
    auto input = level->gridInputController();
    locks_.push_back(input->lockSwaps());
    locks_.push_back(level->idleTime()->lockHints());
    input->pointerReleased.add({this, &LocalBoost::onPointerReleased});
    for (auto& position : level->grid()->currentSector().allCellPositionList()) {
        position->onTouchEnterEvent.add({this, &LocalBoost::onTouchEnterEvent});
        position->onTouchExitEvent.add({this, &LocalBoost::onTouchExitEvent});
    }
}

void LocalBoost::onDeactivate() {
    isPulled = false;
    locks_.clear();
    auto level = session();
    if (!level) return;
    level->gridInputController()->pointerReleased.remove({this, &LocalBoost::onPointerReleased});
    for (auto& position : level->grid()->globalCellPositionList()) {
        position->onTouchEnterEvent.remove({this, &LocalBoost::onTouchEnterEvent});
        position->onTouchExitEvent.remove({this, &LocalBoost::onTouchExitEvent});
    }
    moveTo(nullptr);
}

bool LocalBoost::isOpen(const CellPosition& position) const {
    return !session()->gridInputController()->isLock(position);
}

void LocalBoost::onTouchEnterEvent(const Ref<CellPosition>& position) {
    if (!isOpen(*position)) return;
    moveTo(position);
    onTouchEnter(*position);
}

void LocalBoost::onTouchExitEvent(const Ref<CellPosition>& position) {
    if (position == lastCellPos_) moveTo(nullptr);
}

void LocalBoost::onPointerReleased(const Ref<CellPosition>& position) {
    if (position && position == lastCellPos_)
        onTouchUp(*position);
    else if (isPulled)
        breakSelf();
}

void LocalBoost::moveTo(const Ref<CellPosition>& position) {
    if (position == lastCellPos_) return;
    lastCellPos_ = position;
    helpChanged.raise();
}

Ref<CellPosition> LocalBoost::bestPlace() const {
    CellPositions wanted;
    for (auto& goal : session()->currentWinConditions())
        if (!goal->checkOnWin()) std::ranges::copy(goal->servingPositions(), std::back_inserter(wanted));
    Ref<CellPosition> best;
    long most = -1;
    for (auto& place : session()->grid()->currentSector().allCellPositionList()) {
        auto targets = getTargetCellPositions(*place);
        long hits =
            std::ranges::count_if(targets, [&](auto& one) { return std::ranges::count(wanted, one) > 0; });
        if (!targets.empty() && hits > most) most = hits, best = place;
    }
    return best;
}

CellPositions LocalBoost::helpTargets() const {
    return lastCellPos_ ? getTargetCellPositions(*lastCellPos_) : CellPositions();
}

}
