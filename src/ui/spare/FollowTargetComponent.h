// Keeps its node over a place in the world that another camera may show, on the screen if wanted.
#pragma once

#include "core/game.h"
#include "engine/draw/Camera.h"
#include "engine/scene/SceneNode.h"

namespace game {

class FollowTargetComponent : public Scriptlet {
public:
    bool stayOnScreen = false;
    bool marginIsScreenFraction = false; // else in units of the own camera
    Vec2 marginLeftBottom, marginRightTop;

    void setFollowTarget(const Ref<SceneNode>& followTarget);
    void setFollowPosition(Vec3 followPosition);

    void onFrame() override;
    static void describe(Describe<FollowTargetComponent>&);

private:
    Ref<SceneNode> followTarget_;
    Vec3 followPosition_;
    Ref<Camera> targetCamera_, thisCamera_;
};

}
