// Lets whoever stands on its node sink as far as their head would stick out of the screen.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class HeadRoom : public Scriptlet {
public:
    float height = 0; // of a person, in units

    void onLateFrame() override;
    static void describe(Describe<HeadRoom>&);
};

}
