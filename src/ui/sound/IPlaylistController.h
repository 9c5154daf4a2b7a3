// Who decides about the music of a scene.
#pragma once

#include "core/game.h"

namespace game {

class IPlaylistController {
public:
    virtual ~IPlaylistController() = default;
    // An empty name brings the scene's own music back.
    void switchPlaylist(const std::string& playlistName, bool playFirstClip);

protected:
    virtual void playOwn() = 0;
};

}
