/*
 * Asks the music controller to fade a playlist whenever the action is played; the action itself
 * keeps nothing about a fade under way.
 */
#include "ui/spare/PlaylistFadeSoundAction.h"

#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(PlaylistFadeSoundAction) {
    d.base<SoundAction>();
    d.field("playlist", &PlaylistFadeSoundAction::playlist);
    d.field("to", &PlaylistFadeSoundAction::to);
    d.field("time", &PlaylistFadeSoundAction::time);
}

void PlaylistFadeSoundAction::play() { AudioManager::instance()->musicController().fade(playlist, to, time); }

}
