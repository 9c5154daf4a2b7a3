// Shows the sign of the network in which the player is logged in: the child of that name, such as "vk".
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class SocialButtonChoose : public Scriptlet {
public:
    Ref<SceneNode> socialButton;

    void chooseSocial();

    void onStart() override;
    static void describe(Describe<SocialButtonChoose>&);

private:
    void onSessionChanged(bool) { chooseSocial(); }
};

}
