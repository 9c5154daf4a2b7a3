/*
 * Plays the sound whose name it holds, or another one that the caller names, through the sound
 * controller; without an audio manager the call does nothing.
 */
#include "ui/sound/SoundEvent.h"

#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(SoundEvent) {
    d.base<Scriptlet>().implements<ISoundEvent>();
    d.field("fireOnStart", &SoundEvent::fireOnStart);
    d.field("soundEvent", &SoundEvent::soundEvent).tag("names", "sounds");
    d.call("Play", &SoundEvent::play);
}

void SoundEvent::onStart() {
    if (fireOnStart) play();
}

void SoundEvent::play(std::string otherName) {
    if (auto manager = AudioManager::instance())
        manager->soundController().play(otherName.empty() ? soundEvent : otherName);
}

}
