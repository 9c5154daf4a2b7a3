// The scene of the maps. It brings the map that the player asked for, shows what the last level has changed there, and lets him
// go on; a tap hurries all of it. One that doesn't come leads back to the island, and so does the end of its time.
#pragma once

#include "live/events/levelschain/LevelsChainSingleEventView.h"
#include "lobby/panels/BaseLobbyIcon.h"
#include "ui/popups/BackButtonController.h"

namespace game {

class SingleEventsLobby : public Scriptlet, public virtual IBackButtonReceiver {
public:
    Ref<SceneNode> place;        // for the map
    Ref<BaseLobbyIcon> playIcon; // hidden until there is something to play
    Ref<Label> playLabel;
    Ref<SceneNode> hardLevel; // a sign on it
    double longestWait = 9;   // seconds

    void leaveScene();
    void hurry();
    void openInfo(); // how the event began

    bool backButtonReceive() override;
    void onEnable() override;
    void onDisable() override;
    static void describe(Describe<SingleEventsLobby>&);

private:
    static constexpr double hurriedPace = 5;

    Steplet open();
    Steplet loadMap();
    Steplet showProgress();
    Steplet setUpButtons();
    Steplet waitForEnd();

    Ref<LevelsChainSingleEvent> event_;
    Ref<LevelsChainSingleEventView> view_;
    Lock haste_, sync_;
};

}
