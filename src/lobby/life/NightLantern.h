// By night a person carries a lantern wherever they stand and walk, and puts it away when they need their hands.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class NightLantern : public Scriptlet {
public:
    void onFrame() override;
    static void describe(Describe<NightLantern>&);
};

}
