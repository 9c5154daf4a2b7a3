// The last to get the back button in the lobby: asks the player whether to leave the game, unless something happens there.
#pragma once

#include "ui/popups/BackButtonController.h"

namespace game {

// How the present scene is left. Found in the scene's registry.
class ILeaveSceneAction {
public:
    virtual ~ILeaveSceneAction() = default;
    virtual void execute() = 0;
};

class ExitGame : public Scriptlet, public virtual IBackButtonReceiver, public virtual ILeaveSceneAction {
public:
    std::string exitPopupName = "GameExitPopup";

    bool backButtonReceive() override;
    void execute() override;

    void onEnable() override;
    void onDisable() override;
    static void describe(Describe<ExitGame>&);
};

}
