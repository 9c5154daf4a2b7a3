// Nothing is left of the moves, or of the time: shows what is missing to the goals, and offers to go on, or to begin anew.
// What has better prospects is the main button.
#pragma once

#include "engine/ui/UiRect.h"
#include "presentation/popups/PreLoseController.h"
#include "presentation/popups/WinConditionViews.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class AbstractInGameCycleController;

class PreLosePopup : public VexelUIPopup {
public:
    static constexpr float mostMissing = 1 / 3.f; // of the goals: a few moves more still help

    Ref<UiRect> panel;
    Ref<Label> title;
    Ref<WinConditionViews> goals;
    Ref<SceneNode> hardLvlShema;
    Ref<PreLoseController> near, far; // the offer when little is missing, and when much is; one is seen
    float farHeight = 0;              // of the panel with the second one
    std::string getLifesResource = "GetLifes/fm_GetLifesPopup"; // for a player without lives

    // The session gives the goals, and what has run out. `counter`: see PreLoseController.
    void setup(const AbstractInGameCycleController& session, int counter);
    Ref<PreLoseController> getPreLoseController() const { return offer_; }
    bool isReplayRequest() const { return isReplayRequest_; } // once it is closed
    bool hasWarned() const { return hasWarned_; } // the player was asked whether to give up all the same
    static bool hasKegBlownUp(const AbstractInGameCycleController& session); // that is why it is over

    void onReplayButton();
    void onCloseButton() override;

    static void describe(Describe<PreLosePopup>&);

private:
    void giveUp(const Action<>& then); // asks first, if more than the level would be lost

    std::shared_ptr<LvlModel> level_;
    Ref<PreLoseController> offer_;
    bool isReplayRequest_ = false, hasWarned_ = false;
};

}
