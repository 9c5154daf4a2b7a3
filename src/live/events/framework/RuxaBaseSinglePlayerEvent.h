#pragma once

#include "live/events/framework/SimpleSinglePlayerEvent.h"
#include "models/catalogue/LvlModel.h"

namespace game {

// An event that has to do with levels.
class RuxaBaseSinglePlayerEvent : public SimpleSinglePlayerEvent {
public:
    bool showWinPopup = true, showLosePopup = true; // whether those of its levels come
    std::string winPopupName;
    std::string preLosePopupName;  // tells before a loss what would be lost
    bool dontShowLoseAgain = true; // the player has read it often enough

    virtual bool isTargetLevel(const LvlModel& level) const; // it counts here. Those of the main way do
    virtual bool needToShowAdditionalArt(const std::shared_ptr<LvlModel>& level) const {
        return !level || isTargetLevel(*level);
    }

    static void describe(Describe<RuxaBaseSinglePlayerEvent>&);
};

}
