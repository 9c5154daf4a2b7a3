// The music of the lobby: by day one piece, at night another.
#pragma once

#include "engine/scene/Scriptlet.h"
#include "ui/sound/IPlaylistController.h"

namespace game {

class LobbyPlaylistController : public Scriptlet, public IPlaylistController {
public:
    std::string playListName = "LobbyMusic";
    std::string trackName = "LobbyMusic";
    std::string nightTrackName; // empty: the same

    void onCreate() override;
    void onStart() override;
    static void describe(Describe<LobbyPlaylistController>&);

private:
    Steplet begin();
    void followDay();
    void playOwn() override;
};

}
