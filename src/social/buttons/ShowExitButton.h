// A button to log in to the social network, seen by who isn't, and the way out again.
#pragma once

#include "core/game.h"
#include "core/ports/ISocialNetworkService.h"
#include "engine/scene/SceneNode.h"

namespace game {

class ShowExitButton : public Scriptlet {
public:
    std::string networkTag = "fb";
    Ref<SceneNode> loginButton;
    bool trackLogoutEvent = false; // log-outs are reported

    virtual void checkButtons();
    void login();
    void logout();

    void onStart() override;
    static void describe(Describe<ShowExitButton>&);

protected:
    static bool isConnected();

private:
    void onLogoutCompleted(bool isLoggedOut, const std::string& message);
};

}
