// Who has just lost or left a level is comforted, and spared what the lobby would open by itself, gifts too, until a level is
// won or the next visit. Only an offer may come, after some quiet seconds.
#pragma once

#include "level/session/LobbyToInGamePasser.h"

namespace game {

class AfterLoss {
public:
    static constexpr float pause = 8; // seconds, before an offer

    static bool isNow() {
        auto passer = LobbyToInGamePasser::instance();
        return passer && passer->wasLost();
    }
};

}
