/*
 * Fills in what the template left out, the name and the audio source, and decides whether a play
 * overlaps the last one or starts the source anew.
 */
#include "ui/sound/ClipSound.h"

#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(ClipSound) {
    d.base<AbstractSound>();
    d.field("source", &ClipSound::source);
    d.field("delayInSeconds", &ClipSound::delayInSeconds);
    d.field("takesTurns", &ClipSound::takesTurns);
}

void ClipSound::onCreate() {
    if (shortName.empty()) shortName = node()->name;
    if (!source) source = node()->get<AudioSource>();
    if (!isLoaded()) load();
    if (!source) return;
    // Otherwise the source would start by itself, without the delay.
    if (delayInSeconds > 0) source->playOnCreate = false;
    setDefaultVolume(source->volume);
}

void ClipSound::playSource() {
    if (!source) return;
    // A looping or delayed sound goes through play even while it is heard; only short ones are
    // laid over themselves.
    bool isShort = !source->loop && delayInSeconds <= 0;
    if (isShort && source->isPlaying())
        source->playOnce(source->clip);
    else
        source->play(delayInSeconds);
    // Moved on after the play, so the first play uses the part that was set.
    if (takesTurns) source->part++;
}

}
