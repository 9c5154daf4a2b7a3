#include "level/blocks/BombBlock.h"

#include "level/grid/InGameGrid.h"
#include "level/session/DamagingManager.h"

namespace game {

DESCRIBE(BombBlock) { d.base<Block>(); }

int BombBlock::RadiusOf(const BlockModel& model) {
    static const std::map<std::string_view, int> radii{{"fireworkBlockView", 1},
                                                       {"bigBombBlockView", 2},
                                                       {"tntBombBlockView", 3},
                                                       {"bigTntBombBlockView", 4}};
    auto radius = radii.find(model.View);
    return radius == radii.end() ? 0 : radius->second;
}

void BombBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    extraRadius = 0;
}

void BombBlock::destroySelf(bool isSilent) {
    auto grid = InGameGrid::Live();
    auto centre = cellPosition;
    int radius = RadiusOf(*blockModel) + extraRadius;
    Block::destroySelf(isSilent);
    auto damaging = grid ? grid->node()->get<DamagingManager>() : nullptr;
    if (isSilent || !centre || !damaging) return;
    std::vector<std::vector<Ref<CellPosition>>> rings(size_t(radius) + 1);
    for (auto& position : grid->GetCellPositionInRadius(*centre, radius)) {
        IntVector2 way = position->place - centre->place;
        rings[size_t(std::max(std::abs(way.x), std::abs(way.y)))].push_back(position);
    }
    rings[0].clear();
    damaging->DamageRings(std::move(rings), ringDelay);
}

}
