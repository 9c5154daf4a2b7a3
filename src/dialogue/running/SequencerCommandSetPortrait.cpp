/*
 * Hands the actor and the portrait on to DialogueManager and is over within the call.
 */
#include "dialogue/running/SequencerCommandSetPortrait.h"

#include "dialogue/running/DialogueManager.h"

namespace game {

DESCRIBE(SequencerCommandSetPortrait) { d.base<SequencerCommand>(); }

void SequencerCommandSetPortrait::play(const Value&) {
    stop();
    DialogueManager::setPortrait(getParameter(0), getParameter(1));
}

}
