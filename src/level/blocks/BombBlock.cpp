/*
 * Makes a bomb block take its surroundings along when it is destroyed. destroySelf notes what it
 * needs, lets the base class remove the block, then sorts the positions around the old cell into
 * rings. The blast itself runs as a steplet on the DamagingManager, because the block is gone by
 * then.
 */
#include "level/blocks/BombBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/base/DamagingManager.h"
#include "level/session/grid/InGameGrid.h"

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

namespace {

// The rings come by value, so the coroutine keeps its own copy across its pauses.
Steplet blast(Ref<DamagingManager> damaging, std::vector<CellPositions> rings) {
    std::vector<std::vector<Lock>> locks;
    // Every ring is locked before the first hit, so the outer cells stay as they are until their
    // turn. A ring's locks go right after its damage.
    for (auto& ring : rings) locks.push_back(lockAll(ring));
    for (size_t i = 0; i < rings.size(); ++i) {
        damaging->DamageCellPositions(rings[i], DamageType::Elements);
        locks[i].clear();
        co_yield Seconds{BombBlock::ringDelay};
    }
}

}

void BombBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    // A reused block would otherwise keep the extra reach of its last life.
    extraRadius = 0;
}

void BombBlock::destroySelf(bool isSilent) {
    // Cell, model and extraRadius are read before the base call, which takes the block out of its
    // cell and gives it up for reuse.
    auto centre = cellPosition;
    auto damaging = S::DI<DamagingManager>();
    int radius = RadiusOf(*blockModel) + extraRadius;
    Block::destroySelf(isSilent);
    if (isSilent || !centre || !damaging) return;
    std::vector<CellPositions> rings(size_t(radius) + 1);
    for (auto& position :
         InGameGrid::Live()->currentSector().GetCellPositionInRadius(*centre, radius, true)) {
        // The ring is the larger of both distances, which makes the rings square: an offset of (2,
        // -1) lies in ring 2.
        IntVector2 way = IntVector2(*position) - IntVector2(*centre);
        rings[size_t(std::max(std::abs(way.x), std::abs(way.y)))].push_back(position);
    }
    // The bomb's own cell takes no damage, but its empty ring still costs one delay: ring 1 is hit
    // after 0.05 s, ring 2 after 0.1 s.
    rings[0].clear();
    damaging->startSteplet(blast(damaging, std::move(rings)));
}

}
