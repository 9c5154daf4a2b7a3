/*
 * Damages lists of positions and, from them, the neighbours that react. Both public calls start a
 * steplet whose local locks hold the positions; rings are passed on one by one to
 * DamageCellPositions.
 */
#include "level/session/DamagingManager.h"

namespace game {

DESCRIBE(DamagingManager) {
    d.base<Scriptlet>();
    d.field("delayAfterDamage", &DamagingManager::delayAfterDamage);
}

Steplet DamagingManager::DamageCellPositions(std::vector<Ref<CellPosition>> positions, DamageType type,
                                             bool isSilent) {
    return startSteplet(damage(std::move(positions), type, isSilent));
}

Steplet DamagingManager::damage(std::vector<Ref<CellPosition>> positions, DamageType type, bool isSilent) {
    std::vector<Lock> locks;
    // All are locked before the event and the first hit, so handlers and early damage meet the
    // whole set locked.
    for (auto& position : positions) locks.push_back(position->LockIt());
    OnBeforeDamage.raise(positions, type);
    for (size_t i = positions.size(); i-- > 0;) {
        auto& position = positions[i];
        if (!position->isInActiveSector) continue;
        // Colour and spreading are read before the hit, which may remove the block. An empty
        // position spreads with ANY_COLOUR.
        auto block = position->block();
        int colour = block ? block->linkBit() : Block::ANY_COLOUR;
        bool spreads = !block || block->allowDamageOnNearBurst();
        position->Damage(type, isSilent);
        if (spreads) damageNeighbours(*position, colour, type, locks, isSilent);
    }
    // The locks live in this steplet, so the wait keeps them, those of the neighbours included,
    // until it ends.
    co_yield Seconds{delayAfterDamage};
}

Steplet DamagingManager::DamageRings(std::vector<std::vector<Ref<CellPosition>>> rings, double delay) {
    return startSteplet(damageRings(std::move(rings), delay));
}

Steplet DamagingManager::damageRings(std::vector<std::vector<Ref<CellPosition>>> rings, double delay) {
    std::vector<std::vector<Lock>> locks(rings.size());
    for (size_t i = 0; i < rings.size(); ++i)
        for (auto& position : rings[i]) locks[i].push_back(position->LockIt());
    for (size_t i = 0; i < rings.size(); ++i) {
        // Gives up this ring's advance locks, since DamageCellPositions takes its own; later rings
        // stay locked. With a delay of 0.1 three rings start at about 0, 0.1 and 0.2 seconds.
        locks[i].clear();
        if (!rings[i].empty()) DamageCellPositions(rings[i], DamageType::Elements);
        co_yield Seconds{delay};
    }
}

void DamagingManager::damageNeighbours(const CellPosition& position, int colour, DamageType type,
                                       std::vector<Lock>& locks, bool isSilent) {
    auto grid = InGameGrid::Live();
    for (auto* neighbour : grid->currentSector().GetOrthogonalNeighbourCellPositions(position)) {
        // Empty neighbours are passed over, and the block itself decides by damage type and colour
        // whether it reacts.
        if (!neighbour->block() || !neighbour->block()->IsDamageOnNearBurst(type, colour)) continue;
        locks.push_back(neighbour->LockIt()); // so that it isn't hit twice
        neighbour->Damage(type, isSilent);
    }
}

}
