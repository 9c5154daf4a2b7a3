/*
 * Follows the finger over the board while the boost is active, and turns its release into a use or
 * a return. Enter and exit events of the places feed moveTo, which keeps lastCellPos_ and raises
 * helpChanged; a release acts only on that same place. What onActivate locks and subscribes,
 * onDeactivate undoes.
 */
#include "level/boosts/LocalBoost.h"

#include "level/blocks/bonus/MagicCandyBlock.h"
#include "level/boosts/WantedPlaces.h"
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
    // The locks go before the session is checked, so they are given back even when the level is
    // already gone.
    locks_.clear();
    auto level = session();
    if (!level) return;
    level->gridInputController()->pointerReleased.remove({this, &LocalBoost::onPointerReleased});
    // Goes over the whole grid, so that places subscribed in a sector that is no longer the
    // current one are covered too.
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
    // If the next place is entered before this one is left, the late exit must not clear the new
    // place.
    if (position == lastCellPos_) moveTo(nullptr);
}

void LocalBoost::onPointerReleased(const Ref<CellPosition>& position) {
    // Both are null when the finger lets go beside the board, and would compare equal without the
    // first test.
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

// When this returns targets, the caller still has to carry out the hit and call onActionComplete.
// When it returns none, the boost is already deactivated.
CellPositions LocalBoost::use(CellPosition& position) {
    auto targets = getTargetCellPositions(position);
    if (targets.empty()) {
        refused.raise();
        deactivate();
    } else {
        usedOn.raise(targets);
        onUsing();
    }
    return targets;
}

Ref<CellPosition> LocalBoost::bestPlace(bool countsBlasts) const {
    WantedPlaces wanted(*session());
    Ref<CellPosition> best;
    // Starts below 0 so that a place with targets worth nothing still beats having no place. Among
    // equals the first one found stays.
    float most = -1;
    for (auto& place : session()->grid()->currentSector().allCellPositionList()) {
        auto targets = getTargetCellPositions(*place);
        if (targets.empty()) continue;
        // The count is taken before the list grows, so bonuses caught by a blast don't add blasts
        // of their own. With 3 targets, one of them a bonus whose waves cover 5 places, the sum
        // below runs over 8 entries.
        for (size_t i = 0, count = countsBlasts ? targets.size() : 0; i < count; ++i)
            if (auto bonus = targets[i]->block().as<MagicCandyBlock>())
                for (auto& wave : bonus->getAffectedCellPositions(*targets[i]))
                    std::ranges::copy(wave, std::back_inserter(targets));
        float sum = 0;
        for (auto& one : targets) sum += wanted.worth(*one);
        if (sum > most) most = sum, best = place;
    }
    return best;
}

CellPositions LocalBoost::helpTargets() const {
    return lastCellPos_ ? getTargetCellPositions(*lastCellPos_) : CellPositions();
}

}
