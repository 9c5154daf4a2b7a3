// A parcel every morning: seven lie in a row, and each day the next one is free.
#pragma once

#include "live/bonuses/BonusModel.h"
#include "live/bonuses/DailyBonusUserData.h"

namespace game {

class DailyBonusModel : public BonusModel {
public:
    explicit DailyBonusModel(const GameParametersCollection& parameters)
        : needToShowPopup_(parameters.getString("showPopup") == "true"),
          rewardGroups_(parameters["rewardGroups"]),
          userData_(parameters.getInt("resetHour", 8), parameters.getInt("availableFromLevel", 6),
                    rewardGroups_) {}
    // userData_ holds a reference to this object's rewardGroups_, so a copy would go on reading
    // the groups of the model it came from.
    DailyBonusModel(const DailyBonusModel&) = delete;

    std::string name() const override { return "DailyBonus"; }
    std::string popupName() const override { return "DailyBonus/DailyBonus"; }
    const DailyBonusUserData& userData() const override { return userData_; }
    DailyBonusUserData& userData() { return userData_; }
    // Comes due again without a reset, since the note counts only for its bonus day: with a reset
    // hour of 8, a popup shown on Tuesday at 7:00 counts for Monday.
    bool isPopupDue() const override { return needToShowPopup_ && !userData_.isPopupShowed(); }
    void onPopupOpened() override { userData_.setPopupShowed(); }
    bool isUsable() const { return !rewardGroups_.isEmpty(); }

private:
    bool needToShowPopup_;
    // Stays declared before userData_, which refers to it: so it is built first and destroyed
    // last.
    DailyBonusRewardGroupsCollection rewardGroups_;
    DailyBonusUserData userData_;
};

}
