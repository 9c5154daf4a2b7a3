/*
 * Sends each cube to the first block that can take it and keeps those without a target for later.
 * throwFrom tries at once; a cube that fails goes into waiting_, which keeps the rule awake until
 * act gets it away. The flight time that tryThrow gives is also its sign of success.
 */
#include "level/blocks/obstacles/IceCubes.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"

namespace game {

DESCRIBE(IceCubes) { d.base<GridBuilderExtension>().tag("place", "15"); }

void IceCubes::throwFrom(Vec3 place) {
    if (tryThrow(place) > 0) return;
    waiting_.push_back(place);
    // With more than one in the list the rule has been woken already.
    if (waiting_.size() == 1) wake();
}

double IceCubes::act() {
    double seconds = 0;
    // The list is emptied before the loop, so cubes that fail again can be put back without
    // disturbing the iteration.
    for (auto& place : std::exchange(waiting_, {})) {
        double flight = tryThrow(place);
        if (flight <= 0) waiting_.push_back(place); // for the next move
        // The longest flight counts: 0.4, 0 and 0.7 give 0.7.
        seconds = std::max(seconds, flight);
    }
    return seconds;
}

double IceCubes::tryThrow(Vec3 from) const {
    auto places = grid()->currentSector().unlockedCellPositionList();
    auto target = std::ranges::find_if(places, [](auto& place) {
        auto& block = place->block();
        return block && !block->decoratedBlock() && !block->isCollapsing() &&
               !block->blockModel->isClosedTo(Spread::iceCube);
    });
    auto ice = grid()->blockBank().getModelByPredicate(
        [](const BlockModel& one) { return one.view == "iceBlock1" && one.lifeCount == 1; });
    if (target == places.end() || !ice) return 0;
    auto effects = S::di<BonusEffects>();
    effects->carry(from, *target, ice, BonusEffects::Landing::covers);
    return effects->flightTime(from, **target);
}

}
