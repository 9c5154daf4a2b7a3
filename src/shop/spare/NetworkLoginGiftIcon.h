// Marks the log-in button when there is a gift for it.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class NetworkLoginGiftIcon : public Scriptlet {
public:
    Ref<SceneNode> giftIcon;

    void onEnable() override;
    static void describe(Describe<NetworkLoginGiftIcon>&);
};

}
