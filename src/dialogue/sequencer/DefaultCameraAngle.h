// From where a person is shown when a direction doesn't say it.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class DefaultCameraAngle : public Scriptlet {
public:
    std::string cameraAngle = "Closeup";
    static void describe(Describe<DefaultCameraAngle>&);
};

}
