// Finds the camera for a layer.
#pragma once

#include "core/game.h"
#include "engine/draw/Camera.h"

namespace game {

class UITools {
public:
    // The main camera if it shows the render layer, else another one that does, or none.
    static Ref<Camera> findCameraForLayer(int layer);
};

}
