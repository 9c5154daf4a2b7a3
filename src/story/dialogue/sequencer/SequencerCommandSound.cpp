/*
 * Plays the sound named by the first parameter and holds the command open until it has finished;
 * without a sound controller it ends at once.
 */
#include "story/dialogue/sequencer/SequencerCommandSound.h"

#include "core/registry/ComponentProvider.h"
#include "ui/sound/SoundController.h"

namespace game {

DESCRIBE(SequencerCommandSound) { d.base<ExtendedSequencerCommand>(); }

void SequencerCommandSound::play(const Value&) { startSteplet(hear()); }

Steplet SequencerCommandSound::hear() {
    if (auto sounds = D::i<SoundController>())
        co_yield sounds->playSoundAndWaitUntilFinished(getParameter(0));
    stop();
}

}
