// Keeps a widget over something in the scene.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class UIFollowTarget : public Scriptlet {
public:
    Ref<SceneNode> target;
    float overrideHeight = 0; // of the target, in the world

    Vec3 barkPosition() const; // over its head
    bool isVisible() const;    // in front of the camera

    void onStart() override;
    void onLateFrame() override;
    static void describe(Describe<UIFollowTarget>&);
};

}
