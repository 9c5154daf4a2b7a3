// Shows a button as long as the player isn't logged in to a social network.
#pragma once

#include "core/registry/Service.h"
#include "core/settings/GameSettings.h"
#include "engine/scene/SceneNode.h"

namespace game {

class ShowLoginButton : public Scriptlet {
public:
    Ref<SceneNode> loginButton;

    void updateLoginButton(bool isShown) { loginButton->setActive(isShown); }

    void onEnable() override { follow(); }
    void onStart() override { follow(); }
    static void describe(Describe<ShowLoginButton>&);

private:
    void follow();
    void update() { updateLoginButton(!settings_->fbFakeLogin()); }

    Ref<GameSettings> settings_;
};

}
