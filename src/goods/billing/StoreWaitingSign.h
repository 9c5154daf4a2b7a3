#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// Hides the sign that says "wait" while it is the store that waits for the player.
class StoreWaitingSign : public Scriptlet {
public:
    Ref<SceneNode> sign;

    void onFrame() override;
    static void describe(Describe<StoreWaitingSign>&);
};

}
