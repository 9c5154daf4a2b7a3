// The Captain's list. What was done since the player saw it last is stamped before his eyes. At the end of a run it is the
// last word, too.
#pragma once

#include "live/events/cascade/CascadeRowView.h"
#include "live/events/framework/SinglePlayerEventMainPopup.h"

namespace game {

class CascadeMainPopup : public SinglePlayerEventMainPopup {
public:
    Ref<SceneNode> row; // the template, in the place of the first one
    float rowHeight = 88;
    Ref<ResourceViewFactoryMap> gifts;
    Ref<SceneNode> playButton, completedButton; // the second one only closes the window

    void objectiveInit(const PopupArguments& arguments) override;
    static void describe(Describe<CascadeMainPopup>&);

protected:
    void onPopupAppeared() override;

private:
    Steplet stampNew();

    Ref<CascadeSinglePlayerEvent> list_;
    std::vector<Ref<CascadeRowView>> rows_;
    int stamped_ = 0;
};

}
