// An event that has to do with levels.
#pragma once

#include "live/events/framework/SimpleSinglePlayerEvent.h"
#include "models/catalogue/LvlModel.h"

namespace game {

class RuxaBaseSinglePlayerEvent : public SimpleSinglePlayerEvent {
public:
    std::string preLosePopupName;    // tells before a loss what would be lost
    bool dontShowLoseAgain = true;   // nobody is told
    PathAndBundleNamePair goalsSign; // a blueprint that takes the event: its sign beside the goals of a level

    virtual bool isTargetLevel(const LvlModel& level) const; // it counts here. Those of the main way do
    virtual bool needToShowAdditionalArt(const std::shared_ptr<LvlModel>& level) const {
        return !level || isTargetLevel(*level);
    }

    virtual std::string getPreLosePopupName() const { return preLosePopupName; } // empty: nothing is at stake
    virtual bool losesWithLevel() const { return false; } // something that the player had before
    virtual int atStake() const { return 0; }             // so much would be lost
    bool isLoseInfoWanted() const { return !dontShowLoseAgain && !getIntUserDataValue(loseInfoKey, 0); }
    void setLoseInfoWanted(bool isWanted) { setIntUserDataValue(loseInfoKey, !isWanted); }

    static void describe(Describe<RuxaBaseSinglePlayerEvent>&);

private:
    static constexpr const char* loseInfoKey = "DontShowLoseAgain";
};

}
