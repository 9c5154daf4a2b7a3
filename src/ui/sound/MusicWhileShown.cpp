/*
 * Passes a playlist's name to the scene's playlist controller and asks for its first piece;
 * without such a controller nothing happens.
 */
#include "ui/sound/MusicWhileShown.h"

#include "core/registry/SceneComponentProvider.h"
#include "ui/sound/IPlaylistController.h"

namespace game {

DESCRIBE(MusicWhileShown) {
    d.base<Scriptlet>();
    d.field("playlist", &MusicWhileShown::playlist);
}

void MusicWhileShown::change(const std::string& playlist) {
    if (auto music = S::di<IPlaylistController>()) music->switchPlaylist(playlist, true);
}

}
