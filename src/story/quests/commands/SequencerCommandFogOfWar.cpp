/*
 * Lifts one fog by name when the first parameter is "disable" and the second is not empty;
 * anything else is passed over, and the command stops at once either way.
 */
#include "story/quests/commands/SequencerCommandFogOfWar.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/world/fog/FogOfWarManager.h"

namespace game {

DESCRIBE(SequencerCommandFogOfWar) { d.base<SequencerCommand>(); }

void SequencerCommandFogOfWar::play(const Value&) {
    auto fogs = S::di<FogOfWarManager>();
    if (fogs && getParameter(0) == "disable" && !getParameter(1).empty())
        fogs->disableFogByName(getParameter(1), getParameterAsFloat(2));
    stop();
}

}
