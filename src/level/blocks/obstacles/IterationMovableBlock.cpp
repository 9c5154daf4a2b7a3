/*
 * Walks a random number of steps over neighbouring blocks and then moves once, to where the walk
 * ended. calculateStep finds each step, while the positions passed on the way stay untouched.
 * MovableBlock decides when applyMoving runs.
 */
#include "level/blocks/obstacles/IterationMovableBlock.h"

#include "engine/base/Random.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(IterationMovableBlock) { d.base<MovableBlock>(); }
DESCRIBE(IceGeneratorBlockLegacy) { d.base<IterationMovableBlock>(); }

void IterationMovableBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    MovableBlock::setBlockModel(std::move(model));
    auto& walker = static_cast<const MovableBlockModel&>(*blockModel);
    minimumSpeed_ = walker.minSpeed;
    maximumSpeed_ = walker.maxSpeed;
}

void IterationMovableBlock::applyMoving() {
    auto place = cellPosition;
    // The + 1 lets maximumSpeed_ itself come up: limits of 1 and 3 give 1, 2 or 3 steps. slowDown
    // can bring the limits to 0 or less, and then the loop doesn't run.
    for (int steps = Random::shared().range(minimumSpeed_, maximumSpeed_ + 1); steps > 0; --steps)
        place = calculateStep(place);
    if (place != cellPosition) moveTo(*place);
}

Ref<CellPosition> IterationMovableBlock::calculateStep(const Ref<CellPosition>& from) const {
    // By the bits of the model's direction.
    std::vector<IntVector2> ways{{-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}};
    int allowed = static_cast<const MovableBlockModel&>(*blockModel).direction, bit = 1;
    // The bit doubles with each entry, so the order of the list matters and the shuffle has to
    // wait until afterwards. A direction of 10, which is 2 + 8, keeps {0, 1} and {1, 0}.
    std::erase_if(ways, [&](IntVector2) { return !(allowed & std::exchange(bit, bit * 2)); });
    Random::shared().shuffle(ways);
    for (IntVector2 way : ways) {
        auto next = InGameGrid::live()->currentSector().getCellPosition(from->currentSectorLocalCol + way.x,
                                                                        from->currentSectorLocalRow + way.y);
        if (canSitOn(next)) return next;
    }
    return from;
}

}
