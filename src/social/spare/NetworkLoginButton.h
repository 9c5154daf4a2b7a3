// Logs in to one of them.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

// Shows the signs of those social networks that the build has.
class NetworkSessionButton : public Scriptlet {
public:
    Ref<SceneNode> fbIcon, okIcon, vkIcon; // may be missing

    virtual void onButtonClick() {}
    void onStart() override;
    static void describe(Describe<NetworkSessionButton>&);
};

class NetworkLoginButton : public NetworkSessionButton {
public:
    std::string networkTag;

    void onButtonClick() override;
    static void describe(Describe<NetworkLoginButton>&);
};

}
