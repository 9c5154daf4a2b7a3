/*
 * Fixes an end time on the DialogueTime clock when played, and stops at the first frame that
 * reaches it.
 */
#include "dialogue/sequencer/SequencerCommandDelay.h"

#include "dialogue/lines/DialogueTime.h"

namespace game {

DESCRIBE(SequencerCommandDelay) { d.base<ExtendedSequencerCommand>(); }

void SequencerCommandDelay::play(const Value&) { end_ = DialogueTime::time() + getParameterAsFloat(0); }

void SequencerCommandDelay::onFrame() {
    if (DialogueTime::time() >= end_) stop();
}

}
