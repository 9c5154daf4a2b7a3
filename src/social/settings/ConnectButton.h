#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class ISocialNetworkService;

// Connects the player with the social network, or logs out. It is there only in builds that have one.
class ConnectButton : public Scriptlet {
public:
    std::string networkTag = "fb", accountPopup = "LoginPopup/fm_LoginPopup";
    OnOffObjects connected; // while the player is
    Ref<SceneNode> allButtons;

    void onFacebookButtonClick();
    void openAccount(); // who is connected sees under which name

    void onEnable() override;
    void onDisable() override;
    static void describe(Describe<ConnectButton>&);

private:
    void onSessionChanged(bool hasWorked);
    void show();
};

}
