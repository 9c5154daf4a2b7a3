#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// From where a person is shown when a direction doesn't say it.
class DefaultCameraAngle : public Scriptlet {
public:
    std::string cameraAngle = "Closeup";
    static void describe(Describe<DefaultCameraAngle>&);
};

}
