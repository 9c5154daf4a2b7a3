// Keeps a person's shadow on the ground below a bone of their body, however high they jump.
#pragma once

#include "core/game.h"
#include "lobby/characters/IsoAliveRig.h"

namespace game {

class ShadowFollowComponent : public Scriptlet {
public:
    void init(Ref<IsoAliveRig> rig); // with each new rig

    void onLateFrame() override;
    static void describe(Describe<ShadowFollowComponent>&);

private:
    Ref<IsoAliveRig> rig_;
};

}
