/*
 * Plays the sound named by the first argument in a steplet and stops after it; without an audio
 * manager it just stops.
 */
#include "dialogue/sequencer/SequencerCommandSound.h"

#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(SequencerCommandSound) { d.base<ExtendedSequencerCommand>(); }

void SequencerCommandSound::play(const Value&) { startSteplet(hear()); }

Steplet SequencerCommandSound::hear() {
    if (auto audio = AudioManager::instance())
        co_yield audio->soundController().playSoundAndWaitUntilFinished(getParameter(0));
    stop();
}

}
