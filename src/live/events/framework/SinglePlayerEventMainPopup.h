// The event's own window: how far the player is, and a button that leads to the next level.
#pragma once

#include "engine/ui/Label.h"
#include "live/events/framework/SinglePlayerEventStartPopup.h"

namespace game {

class SinglePlayerEventMainPopup : public SinglePlayerEventStartPopup {
public:
    Ref<ProgressBarController> pbController; // optional, as the label
    Ref<Label> progressLabel;
    Ref<Label> playText; // optional, too: says which level comes next

    bool onPlayButtonClicked() override;

    void onStart() override;
    static void describe(Describe<SinglePlayerEventMainPopup>&);

protected:
    virtual void fillProgressBar();
    void onPopupAppeared() override;
};

}
