/*
 * Passes on a copy of the swap that the session is hinting at, or none while there is no hint.
 */
#include "level/bots/HintFollower.h"

namespace game {

DESCRIBE(HintFollower) { d.base<BotPlayerGridInputController>(); }

std::optional<ShuffleDescription> HintFollower::computeShuffle() {
    auto* swap = inGameCycleController->hintedShuffle();
    return swap ? std::optional(*swap) : std::nullopt;
}

}
