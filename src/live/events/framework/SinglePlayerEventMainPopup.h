// The event's own window: how far the player is, and a button that leads to the next level.
#pragma once

#include "engine/ui/Label.h"
#include "live/events/framework/SinglePlayerEventStartPopup.h"

namespace game {

class SinglePlayerEventMainPopup : public SinglePlayerEventStartPopup {
public:
    Ref<ProgressBarController> pbController; // optional, as the label
    Ref<Label> progressLabel;
    Ref<Label> playText; // optional, too: says what comes next

    bool onPlayButtonClicked() override;
    void goToNextLevel(); // in place of this one: for a window that only tells of its event

    void onStart() override;
    static void describe(Describe<SinglePlayerEventMainPopup>&);

protected:
    static std::string playLabel(); // with nothing left to play the button only closes the window
    virtual void fillProgressBar();
    void onPopupAppeared() override;
};

}
