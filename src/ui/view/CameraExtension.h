// Places that one camera shows, as another one sees them.
#pragma once

#include "core/game.h"
#include "engine/draw/Camera.h"

namespace game {

class CameraExtension {
public:
    // Where `whoAsks` has to stand to be seen in the place of `from`, which another camera may show.
    static Vec3 getPosition(const SceneNode& whoAsks, const SceneNode& from);
};

}
