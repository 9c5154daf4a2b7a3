/*
 * Checks that the board can be mixed before the boost counts as used, then mixes it in a steplet.
 */
#include "level/spare/ShuffleBoost.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/session/FMInGameCycleController.h"

namespace game {

DESCRIBE(ShuffleBoost) { d.base<Boost>(); }

void ShuffleBoost::act() {
    if (!S::di<FMInGameCycleController>()->canMix()) return breakSelf();
    onUsing();
    startSteplet(mix());
}

Steplet ShuffleBoost::mix() {
    // The mixing is yielded to, so that the boost completes after it and not at its start.
    co_yield S::di<FMInGameCycleController>()->mix();
    onActionComplete();
}

}
