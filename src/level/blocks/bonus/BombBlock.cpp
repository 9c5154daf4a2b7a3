#include "level/blocks/bonus/BombBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"

namespace game {

DESCRIBE(BombBlock) { d.base<MagicCandyBlock>(); }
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

std::vector<CellPositions> FireworkBlock::GetAffectedCellPositions(const CellPosition& centre) const {
    auto& sector = InGameGrid::Live()->currentSector();
    return {sector.GetOrthogonalNeighbourCellPositionsForced(centre)};
}

void FireworkBlock::ApplyDelayedDamageEffects() {
    S::DI<BonusEffects>()->SendRocket(cellPosition->node()->position());
}

}
