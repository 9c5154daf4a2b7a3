// Keeps its node where the doll above it holds a thing, so that a lantern in its hand shines.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class CarriedLight : public Scriptlet {
public:
    std::string bone = "near_thing";
    Vec2 offset; // from there, in world units

    void onLateFrame() override;
    static void describe(Describe<CarriedLight>&);
};

}
