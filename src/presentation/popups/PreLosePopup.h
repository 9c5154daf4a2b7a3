// Nothing is left of the moves, or of the time: shows what is missing to the goals, and offers to go on.
#pragma once

#include "presentation/popups/PreLoseController.h"
#include "presentation/popups/WinConditionViews.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class AbstractInGameCycleController;

class PreLosePopup : public VexelUIPopup {
public:
    Ref<Label> title;
    Ref<WinConditionViews> goals;
    Ref<SceneNode> hardLvlShema;

    // The session gives the goals, and what has run out. `counter`: see PreLoseController.
    void setup(const AbstractInGameCycleController& session, int counter);
    Ref<PreLoseController> getPreLoseController() const;
    static bool hasKegBlownUp(const AbstractInGameCycleController& session); // that is why it is over

    void onCloseButton() override; // another mechanic may say something first

    static void describe(Describe<PreLosePopup>&);

private:
    std::shared_ptr<LvlModel> level_;
    Ref<Popup> infoPopup_;
    bool infoShown_ = false;
};

}
