#include "level/blocks/bonus/BombBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"

namespace game {

DESCRIBE(BombBlock) { d.base<MagicCandyBlock>(); }
DESCRIBE(RepulsionBombBlock) { d.base<BombBlock>(); }
DESCRIBE(FireworkBlock) { d.base<BombBlock>(); }

int BombBlock::RadiusOf(const BlockModel& model) {
    static const std::map<std::string_view, int> radii{{"fireworkBlockView", 1},
                                                       {"bigBombBlockView", 2},
                                                       {"tntBombBlockView", 3},
                                                       {"bigTntBombBlockView", 4}};
    auto radius = radii.find(model.View);
    return radius == radii.end() ? 0 : radius->second;
}

std::vector<CellPositions> BombBlock::GetAffectedCellPositions(const CellPosition& centre) const {
    return BonusEffects::Rings(centre, Radius());
}

void RepulsionBombBlock::ApplyDelayedDamageEffects() {
    S::DI<BonusEffects>()->ThrowUp(GetCellsAbove(), Radius() - 1);
}

// In each column up to the first block that can't move.
CellPositions RepulsionBombBlock::GetCellsAbove() const {
    auto& sector = InGameGrid::Live()->currentSector();
    IntVector2 centre = sector.ToLocal(*cellPosition);
    CellPositions above;
    for (int column = centre.x - Radius(); column <= centre.x + Radius(); ++column)
        for (int row = centre.y + 1; row < sector.height(); ++row) {
            auto position = sector.GetCellPositionForced(column, row);
            if (!position || !position->block()) continue;
            if (!position->block()->dynamic()) break;
            if (!position->IsLock() && !position->block()->isCollapsing()) above.push_back(position);
        }
    return above;
}

std::vector<CellPositions> FireworkBlock::GetAffectedCellPositions(const CellPosition& centre) const {
    auto& sector = InGameGrid::Live()->currentSector();
    return {sector.GetOrthogonalNeighbourCellPositionsForced(centre)};
}

void FireworkBlock::ApplyDelayedDamageEffects() {
    S::DI<BonusEffects>()->SendRocket(cellPosition->node()->position());
}

}
