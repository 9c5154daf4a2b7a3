// Pulls things into another one along a spiral.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class TweenVortex {
public:
    static void simpleVortex(const std::vector<Ref<SceneNode>>& objects, const Ref<SceneNode>& targetObject,
                             double duration, float velocity, bool clockwise);

private:
    // Takes both nodes by value, because the steplet goes on after simpleVortex has returned, when
    // references to the caller's list might no longer hold.
    static Steplet pull(Ref<SceneNode> object, Ref<SceneNode> target, double duration, float velocity,
                        bool clockwise);
};

}
