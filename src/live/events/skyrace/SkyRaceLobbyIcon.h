// The race beside the island: the player's place in it. After a won level "+1" rises, and the race opens.
#pragma once

#include "live/events/framework/BaseSinglePlayerEventIcon.h"
#include "live/events/skyrace/SkyRaceController.h"

namespace game {

class SkyRaceLobbyIcon : public BaseSinglePlayerEventIcon {
public:
    std::vector<Ref<SceneNode>> placesIcons; // by place
    Ref<SceneNode> openTextContainer;        // in place of the time, once the race is over
    Ref<Label> lvlsProgressCounter;

    static void describe(Describe<SkyRaceLobbyIcon>&);

protected:
    void updateView() override;
    void onDeactivateEvent() override;
    Steplet progressChanged(int oldProgress) override;

private:
    void turnOffPlacesLabels();
    void switchTimerView(bool isOn);
};

}
