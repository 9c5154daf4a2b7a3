// Keeps a fish at the right edge of the screen, as the camera stands when the screen gets its size. A screen that is higher
// than wide leaves it where it was.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class FishLandscapePosition : public Scriptlet {
public:
    Ref<SceneNode> fish;

    void onEnable() override;
    static void describe(Describe<FishLandscapePosition>&);

private:
    void onResolutionChange(Vec2 resolution);
    Steplet place(Vec2 resolution);
};

}
