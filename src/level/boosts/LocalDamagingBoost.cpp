/*
 * Carries out the use that LocalBoost has granted: it waits for usingDelay, hands all targets to
 * the damaging manager in one call, and completes the action when that is over.
 */
#include "level/boosts/LocalDamagingBoost.h"

namespace game {

DESCRIBE(LocalDamagingBoost) {
    d.base<LocalBoost>();
    d.field("_usingDelay", &LocalDamagingBoost::usingDelay);
}

void LocalDamagingBoost::onTouchUp(CellPosition& position) {
    auto targets = use(position);
    if (!targets.empty()) startSteplet(damage(std::move(targets)));
}

Steplet LocalDamagingBoost::damage(CellPositions targets) {
    co_yield Seconds{usingDelay};
    // Done after the delay, so the blocks marked are those that stand there at the strike.
    for (auto& target : targets)
        if (auto block = target->block(); block && block->view && block->blockModel->isBasicColored())
            block->view->useAnimationOnDeath = false;
    std::ranges::reverse(targets); // the last one is hit first
    auto level = session();
    // Asked before the next call moves the list away; it gets the targets already reversed.
    bool laysMat = this->laysMat(targets);
    co_yield level->damagingManager()->damageCellPositionsSteplet(std::move(targets), DamageType::Boost,
                                                                  {.makeCarpet = laysMat});
    onActionComplete();
}

}
