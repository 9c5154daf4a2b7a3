// Turns its node to the main camera, each frame.
#pragma once

#include "core/game.h"
#include "engine/base/Vec3.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class AlwaysFaceCamera : public Scriptlet {
public:
    bool yAxisOnly = false; // stays upright

    void onFrame() override;
    static void describe(Describe<AlwaysFaceCamera>&);
};

}
