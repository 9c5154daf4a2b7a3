/*
 * Looks in each frame whether the named sound plays, and sets the animator's trigger when that
 * turns from no to yes. The name must not be that of a group, whose isPlaying() throws.
 */
#include "ui/sound/SoundListener.h"

#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(SoundListener) {
    d.base<Scriptlet>();
    d.field("sound", &SoundListener::sound);
    d.field("animator", &SoundListener::animator);
    d.field("trigger", &SoundListener::trigger);
}

void SoundListener::onFrame() {
    auto audio = AudioManager::instance();
    if (!audio) return;
    // Reads the map itself, since tryGetSound() would build a missing sound from the assets just
    // for being asked.
    auto& sounds = audio->soundController().getShortNameToSound();
    auto found = sounds.find(sound);
    bool isPlaying = found != sounds.end() && found->second && found->second->isPlaying();
    if (isPlaying && !wasPlaying_ && animator) animator->setTrigger(trigger);
    wasPlaying_ = isPlaying;
}

}
