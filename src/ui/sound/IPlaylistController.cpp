/*
 * Routes a playlist request: an empty name goes to the scene's playOwn(), others to the shared
 * music controller, with or without starting a piece.
 */
#include "ui/sound/IPlaylistController.h"

#include "ui/sound/AudioManager.h"

namespace game {

void IPlaylistController::switchPlaylist(const std::string& playlistName, bool playFirstClip) {
    auto& music = AudioManager::instance()->musicController();
    if (playlistName.empty())
        playOwn();
    else if (playFirstClip)
        music.playPlaylist(playlistName);
    else
        music.trySwitchPlaylist(playlistName);
}

}
