// Nothing is left of the moves, or of the time: shows what is missing to the goals, and offers to go on.
#pragma once

#include "presentation/popups/PreLoseController.h"
#include "presentation/popups/WinConditionView.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class AbstractInGameCycleController;

// What others have to say to a player who is about to lose a level, such as a running tournament that counts it.
class IPreLoseInfo {
public:
    virtual ~IPreLoseInfo() = default;
    virtual std::string GetPreLoseInfoPopup(
        const LvlModel& level) = 0; // the popup's name; empty: nothing to say
};

class PreLosePopup : public VexelUIPopup {
public:
    Ref<Label> title;
    Ref<WinConditionViews> goals;
    Ref<SceneNode> hardLvlShema;

    // The session gives the goals, and what has run out. `counter`: see PreLoseController.
    void Setup(const AbstractInGameCycleController& session, int counter);
    Ref<PreLoseController> GetPreLoseController() const;

    void onCloseButton() override; // an information may come first

    static void describe(Describe<PreLosePopup>&);

private:
    std::shared_ptr<LvlModel> level_;
    Ref<Popup> infoPopup_;
    bool infoShown_ = false;
};

}
