/*
 * Works out which places a strike at a given one would hit, one rule for each kind of boost. They
 * gather candidates from the current sector and pass them through damageable(), so locked places
 * and those that can't be damaged drop out. An empty list means that there is nothing to hit from
 * there. The functions only look at the board and change nothing.
 */
#include "level/boosts/DamagingBoosts.h"

namespace game {

DESCRIBE(BoostHammer) { d.base<LocalDamagingBoost>(); }
DESCRIBE(BoostGun) { d.base<LocalDamagingBoost>(); }
DESCRIBE(BoostBurst) { d.base<LocalDamagingBoost>(); }
DESCRIBE(MulticolorBoost) { d.base<LocalDamagingBoost>(); }
DESCRIBE(BoostColorRush) { d.base<LocalDamagingBoost>(); }
DESCRIBE(BoostAreaDamager) {
    d.base<LocalDamagingBoost>();
    d.field("radius", &BoostAreaDamager::radius);
}

namespace {

const GridSector& sector() { return InGameGrid::live()->currentSector(); }

bool isBesideMat(const CellPosition& place) {
    return std::ranges::any_of(sector().getNeighbourCellPositions(place),
                               [](auto& near) { return near->canUseCarpetFrom(); });
}

// Takes its own copy, so callers can hand over a temporary list and the order of what remains is
// kept.
CellPositions damageable(CellPositions positions) {
    std::erase_if(positions, [](auto& one) { return one->isLock() || !one->isDamageable(); });
    return positions;
}

}

CellPositions BoostHammer::getTargetCellPositions(CellPosition& from) const {
    return isWaste(from) ? CellPositions() : damageable({&from});
}

bool BoostHammer::laysMat(const CellPositions& targets) const {
    return std::ranges::any_of(targets, [](auto& target) { return isBesideMat(*target); });
}

bool BoostHammer::isWaste(const CellPosition& place) const {
    // Only plain coloured blocks can be a waste; an empty place or a special block never is.
    if (!place.block() || !place.block()->blockModel->isBasicColored()) return false;
    auto& goals = session()->currentWinConditions();
    // Goals already reached don't count as wanted.
    auto isWanted = [&](const std::string& view) {
        return std::ranges::any_of(
            goals, [&](auto& goal) { return !goal->checkOnWin() && goal->isMatchedTarget(view); });
    };
    // Three things together make a waste: mats are still wanted, the block itself isn't, and no
    // mat would grow here. A plain block two places from the nearest mat is spared; beside the
    // mat, on a place that can take one, it may be hit.
    return isWanted("carpetCellView") && !isWanted(place.block()->blockModel->view) &&
           !(place.canGenerateCarpetInto() && isBesideMat(place));
}

CellPositions BoostGun::getTargetCellPositions(CellPosition& from) const {
    // The place below the finger has to be damageable itself, even if its neighbours are.
    if (damageable({&from}).empty()) return {};
    CellPositions positions = sector().getNeighbourCellPositions(from);
    positions.insert(positions.begin(), &from);
    return damageable(std::move(positions));
}

CellPositions BoostBurst::getTargetCellPositions(CellPosition& from) const {
    CellPositions positions = sector().getCellPositionInStrip(from, 1, false);
    // The two strips cross, and places in both are added once, so that none is hit twice. Unlike
    // with BoostGun, the place below the finger need not be damageable.
    for (auto& one : sector().getCellPositionInStrip(from, 1, true))
        if (!std::ranges::count(positions, one)) positions.push_back(one);
    return damageable(std::move(positions));
}

CellPositions MulticolorBoost::getTargetCellPositions(CellPosition& from) const {
    auto& block = from.block();
    // A block that links with nobody can't serve as the pattern.
    if (!block || block->linkBit() == LinkBit::nobody) return {};
    CellPositions positions = sector().unlockedCellPositionList();
    std::erase_if(positions, [&](auto& one) {
        // The kind is compared as well, so that blocks of the same kind are hit even where
        // willLink() says no.
        return !one->block() ||
               (!one->block()->willLink(*block) && one->block()->blockModel->id != block->blockModel->id);
    });
    return damageable(std::move(positions));
}

CellPositions BoostColorRush::getTargetCellPositions(CellPosition& from) const {
    auto ids = requiredBlocks.ids(*InGameGrid::live());
    auto isRequired = [&](const CellPosition& position) {
        auto stack = position.blockStack();
        // The test for an empty stack is needed, since all_of is true for an empty list. One block
        // of another kind in the stack rules the place out.
        return !stack.empty() &&
               std::ranges::all_of(stack, [&](auto& block) { return ids.contains(block->blockModel->id); });
    };
    if (!isRequired(from)) return {};
    CellPositions positions = sector().unlockedCellPositionList();
    // isRequired() comes first, so that willLink() is asked only where blocks stand.
    std::erase_if(positions,
                  [&](auto& one) { return !isRequired(*one) || !from.block()->willLink(*one->block()); });
    return damageable(std::move(positions));
}

CellPositions BoostAreaDamager::getTargetCellPositions(CellPosition& from) const {
    // The middle need not be damageable; what lies around it is hit all the same.
    return damageable(sector().getCellPositionInRadius(from, radius, true));
}

}
