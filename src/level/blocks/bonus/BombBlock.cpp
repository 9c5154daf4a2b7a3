/*
 * Tells which cells each kind of bomb hits and what it does besides. A plain bomb takes its rings
 * from BonusEffects, by the radius and shape in its model. The repulsion bomb keeps those rings
 * and adds a throw of the blocks above it, while the firework replaces them with its direct
 * neighbours and adds a rocket.
 */
#include "level/blocks/bonus/BombBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/blocks/bonus/InGameHelperBlockController.h"

namespace game {

DESCRIBE(BombBlock) { d.base<MagicCandyBlock>().tag(elementType, "bombBlock"); }
DESCRIBE(RepulsionBombBlock) {
    // One class serves three element types; their models make the difference.
    d.base<BombBlock>().tag(elementType, "bigBombBlock, tntBombBlock, bigTntBombBlock");
}
DESCRIBE(FireworkBlock) { d.base<BombBlock>().tag(elementType, "fireworkBlock"); }

std::vector<CellPositions> BombBlock::getAffectedCellPositions(const CellPosition& centre) const {
    return BonusEffects::rings(centre, radius(), blockModel->isBlastSquare);
}

void RepulsionBombBlock::applyDelayedDamageEffects() {
    // The strength grows with the bomb: radius 2 passes 1, radius 4 passes 3.
    S::di<BonusEffects>()->throwUp(getCellsAbove(), radius() - 1);
}

// In each column up to the first block that can't move.
CellPositions RepulsionBombBlock::getCellsAbove() const {
    auto& sector = InGameGrid::live()->currentSector();
    // Needs cellPosition, so the block must still know its cell when this runs.
    IntVector2 centre = sector.toLocal(*cellPosition);
    CellPositions above;
    for (int column = centre.x - radius(); column <= centre.x + radius(); ++column)
        for (int row = centre.y + 1; row < sector.height(); ++row) {
            auto position = sector.getCellPositionForced(column, row);
            // Gaps don't end a column: blocks above an empty or absent cell are still thrown.
            if (!position || !position->block()) continue;
            // Ends this column only. With radius 2 at column 4, a fixed block in column 3 shields
            // what is above it there, while columns 2, 4, 5 and 6 go on.
            if (!position->block()->dynamic()) break;
            // Locked or falling blocks are left alone, but those above them still count.
            if (!position->isLock() && !position->block()->isCollapsing()) above.push_back(position);
        }
    return above;
}

std::vector<CellPositions> FireworkBlock::getAffectedCellPositions(const CellPosition& centre) const {
    auto& sector = InGameGrid::live()->currentSector();
    // All neighbours form a single ring.
    return {sector.getOrthogonalNeighbourCellPositionsForced(centre)};
}

void FireworkBlock::applyDelayedDamageEffects() {
    S::di<InGameHelperBlockController>()->sendRocket(cellPosition);
}

}
