// Connects the player with the social network, or logs out, after a question. It is there only in builds that have one.
#pragma once

#include "social/buttons/ShowExitButton.h"
#include "ui/popups/Popup.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class ConnectButton : public ShowExitButton {
public:
    std::string accountPopup = "LoginPopup/fm_LoginPopup", logOutPopup = "LoginPopup/logOut";
    OnOffObjects connected; // while the player is
    Ref<SceneNode> allButtons;

    void onFacebookButtonClick();
    void openAccount(); // who is connected sees under which name
    void checkButtons() override;

    void onEnable() override;
    static void describe(Describe<ConnectButton>&);

private:
    void onAnswer(const Ref<Popup>& question);
    void onSessionChanged(bool hasWorked);
};

}
