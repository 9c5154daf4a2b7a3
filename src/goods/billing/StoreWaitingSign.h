// Hides the sign that says "wait" while it is the store that waits for the player, and for as long after it as the goods need as a
// rule.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class StoreWaitingSign : public Scriptlet {
public:
    Ref<SceneNode> sign;

    void onFrame() override;
    static void describe(Describe<StoreWaitingSign>&);

private:
    double hiddenUntil_ = 0; // in real time
};

}
