/*
 * Adds up, once at construction, what each place is worth to the open goals. The map isn't updated
 * later, so it fits the board of that moment.
 */
#include "level/boosts/WantedPlaces.h"

namespace game {

WantedPlaces::WantedPlaces(const BaseInGameCycleController& session) {
    constexpr float plain = 0.25f; // any match brings some
    for (auto& goal : session.currentWinConditions()) {
        if (goal->checkOnWin()) continue;
        for (auto& one : goal->servingPositions())
            if (!one->block() || one->damagableForDamageType(DamageType::Boost)) worth_[one.get()] += 1;
        // Cell goals get no share for plain blocks. A plain block on a place that serves one cell
        // goal and matches another goal's target gets 1 + 0.25 = 1.25.
        if (goal->isCell()) continue;
        for (auto& one : session.grid()->currentSector().allCellPositionList())
            if (one->block() && one->block()->blockModel->isBasicColored() && goal->isMatchedTarget(*one))
                worth_[one.get()] += plain;
    }
}

float WantedPlaces::worth(const CellPosition& position) const {
    auto found = worth_.find(&position);
    return found == worth_.end() ? 0 : found->second;
}

}
