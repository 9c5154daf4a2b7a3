// What follows a won level: the player's progress, the popup, and the way on.
#pragma once

#include "presentation/rewards/RewardProvidersContainer.h"
#include "presentation/scenarios/LevelScenario.h"

namespace game {

class FMInGameCycleController;

class WinScenario : public LevelScenario {
public:
    std::string winPopupResource = "levelCompleteStarPopup";

    // Runs once, before the popup: an event has something to say to this win.
    void addViralScenario(Action<> scenario) { viralScenarios_.push_back(std::move(scenario)); }

    void onPause(bool isPaused) override;
    static void describe(Describe<WinScenario>&);

protected:
    void onTargetCompleted() override;
    void onGameWin() override;

private:
    void giveRewards();
    void showWinPopup();
    void onWinPopupClosed(const Ref<Popup>& popup);
    void giveBoosts();
    void leave();

    std::vector<Action<>> viralScenarios_;
    std::vector<RewardView> rewards_;
    std::optional<int> movesLeft_; // when the goals were met
    bool playsOn_ = false;         // the player wants the next level
};

}
