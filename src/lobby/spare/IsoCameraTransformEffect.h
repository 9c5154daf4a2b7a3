// Lets an animated node turn the lobby's camera: a shake, or a lean.
#pragma once

#include "lobby/camera/CameraController.h"

namespace game {

class IsoCameraTransformEffect : public Scriptlet {
public:
    bool applyEffectOnUpdate = true; // the camera takes this node's rotation in each frame

    void onEnable() override;
    void onFrame() override;
    static void describe(Describe<IsoCameraTransformEffect>&);

private:
    Ref<CameraController> camera_;
};

}
