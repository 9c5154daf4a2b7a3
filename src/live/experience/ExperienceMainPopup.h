// The list of all ranks, with the way to the next one.
#pragma once

#include "engine/ui/ScrollView.h"
#include "live/experience/ExperiencePopupLevelView.h"
#include "ui/popups/VexelUIPopup.h"
#include "ui/widgets/ProgressBarController.h"

namespace game {

class ExperienceMainPopup : public VexelUIPopup {
public:
    Ref<ProgressBarController> progressBar;
    Ref<Label> progress, currentLevel;
    Ref<Image> nextPicture;                  // of the next rank, at the end of the bar
    Ref<ExperiencePopupLevelView> levelView; // a copy of it is made for each rank
    Ref<SceneNode> room;                     // before the first one, and behind the last one
    Ref<ScrollView> levelsScroll;

    void onStart() override;
    static void describe(Describe<ExperienceMainPopup>&);

protected:
    void onResume(PopupState previous) override;

private:
    void updatePopupView();
    Steplet showLevels();
    void scrollToNext();

    std::vector<Ref<ExperiencePopupLevelView>> levels_;
};

}
