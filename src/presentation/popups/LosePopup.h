// The end of a lost level: how far the player came with each goal, and another try, with boosts for it.
#pragma once

#include "presentation/popups/PreingameBoostShelf.h"
#include "presentation/popups/WinConditionViews.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class AbstractInGameCycleController;

class LosePopup : public VexelUIPopup {
public:
    Ref<Label> lvlTitleLabel, message;
    Ref<WinConditionViews> targets;
    Ref<PreingameBoostShelf> PreingameBoosts;
    std::string GetLifesResource = "GetLifes/fm_GetLifesPopup"; // for a player without lives

    void Setup(const AbstractInGameCycleController& session);
    void onReplayButton();
    bool IsReplayRequest() const { return isReplayRequest_; } // once it is closed

    void onStart() override;
    static void describe(Describe<LosePopup>&);

private:
    bool isReplayRequest_ = false;
};

}
