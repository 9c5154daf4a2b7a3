// Marks the node whose audio source plays the lobby's music, where that goes by no playlist.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class LobbyMusic : public Scriptlet {
public:
    static void describe(Describe<LobbyMusic>&);
};

}
