/*
 * Plays a sound on entering an animator state and stops it on leaving. In between it watches the
 * time scale, stopping the sound at 0 and playing it anew after a change to another value.
 */
#include "ui/sound/AnimatorPlaySound.h"

#include "engine/scene/Time.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(AnimatorPlaySound) {
    d.base<StateHook>();
    d.field("soundEvent", &AnimatorPlaySound::soundEvent).tag("names", "sounds");
}

void AnimatorPlaySound::onEnter(Animator&, const StateInfo&, int) {
    AudioManager::instance()->soundController().play(soundEvent);
    // Without this, the first update would compare with the scale left from an earlier visit.
    lastTimeScale_ = Time::scale();
}

void AnimatorPlaySound::onUpdate(Animator&, const StateInfo&, int) {
    if (std::exchange(lastTimeScale_, Time::scale()) == Time::scale()) return;
    auto& sounds = AudioManager::instance()->soundController();
    if (Time::scale() != 0)
        sounds.play(soundEvent);
    else
        sounds.stop(soundEvent);
}

void AnimatorPlaySound::onExit(Animator&, const StateInfo&, int) {
    // A state may end after the manager; then there is nothing to stop.
    if (auto manager = AudioManager::instance()) manager->soundController().stop(soundEvent);
}

}
