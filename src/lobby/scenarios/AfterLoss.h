// Who has just lost or left a level is comforted, and spared what the lobby would open by itself, gifts too, until a level is
// won or the next visit. Only an offer may come, after some quiet seconds.
//
// LobbyIdleScenario holds back all windows that nobody asked for. Those with what was earned are none, and others of that kind
// still come, as words of comfort: so whoever opens one asks here.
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
