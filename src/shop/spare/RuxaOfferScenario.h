// Offers a boost to a player who hasn't touched the screen of a level for a while, once, and only where one opens.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class RuxaOfferScenario : public Scriptlet {
public:
    std::string popupBoostWait;
    float secondsToBoostPopup = 180;

    void onStart() override { waitSeconds_ = secondsToBoostPopup; }
    void onFrame() override;
    static void describe(Describe<RuxaOfferScenario>&);

private:
    float waitSeconds_ = 0;
    bool popupBoostWaitShowed_ = false;
};

}
