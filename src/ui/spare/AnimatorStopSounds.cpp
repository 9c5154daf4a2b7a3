/*
 * Stops a sound group through the audio manager when a state or a group of states is entered. From
 * the first group entry on a flag stays set, which keeps entries of single states from stopping
 * the sounds again.
 */
#include "ui/spare/AnimatorStopSounds.h"

#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(AnimatorStopSounds) {
    d.base<StateHook>();
    d.field("soundGroup", &AnimatorStopSounds::soundGroup).tag("names", "sounds");
}

void AnimatorStopSounds::onEnter(Animator&, const StateInfo&, int) {
    if (!isStateMachine_) AudioManager::instance()->soundController().stop(soundGroup);
}

void AnimatorStopSounds::onGroupEnter(Animator&, int) {
    isStateMachine_ = true;
    AudioManager::instance()->soundController().stop(soundGroup);
}

}
