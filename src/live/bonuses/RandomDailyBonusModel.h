// Three gift boxes a day, one of which the player may have. Its window comes by itself; who closes it finds an icon. As the
// parameters have it, each reward with its share of the chance:
//
//   {"type": "RandomDailyBonus", "parameters": {"resetHour": 8, "availableFromLevel": 11, "showPopup": "true", "rewardGroups": [
//       {"name": "usual", "rewards": [{"weight": 2, "reward": ["gold=30"]}, {"weight": 1, "reward": ["boostHammer=1"]}, …]},
//       {"name": "after five draws without progress", …}, {"name": "after ten", …}]}}
#pragma once

#include "live/bonuses/BonusModel.h"
#include "live/bonuses/RandomDailyBonusUserData.h"

namespace game {

class RandomDailyBonusModel : public BonusModel {
public:
    // Throws for what can't be used.
    explicit RandomDailyBonusModel(const GameParametersCollection& parameters);
    RandomDailyBonusModel(const RandomDailyBonusModel&) = delete;

    std::string name() const override { return "RandomDailyBonus"; }
    std::string popupName() const override { return "DailyBonusNew"; }
    const RandomDailyBonusUserData& userData() const override { return userData_; }
    RandomDailyBonusUserData& userData() { return userData_; }
    bool isPopupDue() const override { return needToShowPopup_ && !isNeedButton_; }
    bool isButtonNeeded() const override { return isNeedButton_; }
    void onPopupClosed() override { isNeedButton_ = userData_.isAvailable(); }
    void onDateTimeChanged() override { isNeedButton_ = false; }

private:
    bool needToShowPopup_, isNeedButton_ = false;
    RandomDailyBonusUserData::Groups rewardGroups_;
    RandomDailyBonusUserData userData_;
};

}
