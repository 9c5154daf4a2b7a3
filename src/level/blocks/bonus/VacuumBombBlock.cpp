#include "level/blocks/bonus/VacuumBombBlock.h"

#include "level/session/grid/InGameGrid.h"

namespace game {

DESCRIBE(VacuumBombBlock) {
    d.base<MagicCandyBlock>();
    d.field("radius", &VacuumBombBlock::radius);
    d.field("vacuumSeconds", &VacuumBombBlock::vacuumSeconds);
}

std::vector<CellPositions> VacuumBombBlock::GetAffectedCellPositions(const CellPosition& centre) const {
    auto& sector = InGameGrid::Live()->currentSector();
    CellPositions square;
    for (int ring = 1; ring <= radius; ++ring)
        std::ranges::copy(sector.GetCellPositionInRadiusFixed(centre, ring, true),
                          std::back_inserter(square));
    return {square};
}

}
