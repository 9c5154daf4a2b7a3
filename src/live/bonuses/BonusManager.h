// Free rewards, at most one of a kind in a bonus day. Each kind is a BonusController below this node; the parameters say what
// it gives:
//
//   "bonuses": {"hideForInstallsAfter": "2037-01-01 00:00:00", "bonusModels": [{"type": "DailyBonus", "parameters": {…}}]}
//
// What can be taken has an icon beside the island, and its window may open by itself.
#pragma once

#include "core/ports/IStartService.h"
#include "engine/base/Steplet.h"
#include "live/bonuses/BonusController.h"

namespace game {

class BonusManager : public Scriptlet {
public:
    std::vector<Ref<BonusController>> controllers;

    std::shared_ptr<BonusModel> getBonusModel(const std::string& bonusName) const; // null when there is none
    bool bonusesEnabled() const { return isEnabled_; } // for this player. Once they are, they stay
    bool isReadyToTake(const std::string& bonusName) const;
    bool isButtonNeeded(const std::string& bonusName) const;
    // `over` is told whether it was open.
    void openBonusPopup(const std::string& bonusName, Action<bool> over = {});

    void onStart() override { startSteplet(work()); }
    static void describe(Describe<BonusManager>&);

private:
    Steplet work();
    void onGameParametersChanged();
    void changeModels(const GameParametersCollection& models);
    bool areForThisPlayer(const GameParametersCollection& parameters) const;
    void onDateTimeChanged();
    void onSceneLoaded();
    void offer(const std::string& bonusName);
    void updateIcons();
    void lookForNewDay();

    std::map<std::string, std::shared_ptr<BonusModel>> bonusModels_;
    std::string lastParameters_;
    bool isEnabled_ = false, hideWhenNotAvailable_ = false;
    std::optional<DateTime> nextDay_; // when it begins
};

}
