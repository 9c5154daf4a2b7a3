// Invites the player to the race, or tells him about it while he flies.
#pragma once

#include "live/events/framework/SinglePlayerEventStartPopup.h"

namespace game {

class SkyRaceStartPopup : public SinglePlayerEventStartPopup {
public:
    Ref<SceneNode> startButton, continueButton; // the second one while he flies

    void objectiveInit(const PopupArguments& arguments) override;
    bool onPlayButtonClicked() override;

    static void describe(Describe<SkyRaceStartPopup>&);

private:
    void switchButtons(bool isAccepted);
};

}
