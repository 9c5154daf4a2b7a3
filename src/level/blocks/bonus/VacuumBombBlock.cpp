/*
 * Gathers the rings around the centre, from 1 up to radius_, into a single wave, so that they are
 * hit together.
 */
#include "level/blocks/bonus/VacuumBombBlock.h"

#include "level/board/InGameGrid.h"

namespace game {

DESCRIBE(VacuumBombBlock) {
    d.base<MagicCandyBlock>().tag(elementType, "bombBlock/blackBombBlock");
    d.field("radius", &VacuumBombBlock::radius_);
    d.field("vacuumSeconds", &VacuumBombBlock::vacuumSeconds);
}

std::vector<CellPositions> VacuumBombBlock::getAffectedCellPositions(const CellPosition& centre) const {
    auto& sector = InGameGrid::live()->currentSector();
    CellPositions square;
    // Starting at ring 1 leaves out ring 0, the bomb's own place; a radius_ of 0 gives one empty
    // wave.
    for (int ring = 1; ring <= radius_; ++ring)
        std::ranges::copy(sector.getCellPositionInRadiusFixed(centre, ring, true),
                          std::back_inserter(square));
    return {square};
}

}
