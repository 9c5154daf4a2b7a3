// Shows a decoration that moves, or a still one in its place where movement is switched off.
#pragma once

#include "core/game.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneNode.h"

namespace game {

class IsoObjectAnimationDisabler : public Scriptlet {
public:
    Ref<Animator> animateObject;
    Ref<SceneNode> staticObject;
    std::string stateName = "basic"; // of the animator; begins anywhere in it

    void onEnable() override;
    static void describe(Describe<IsoObjectAnimationDisabler>&);
};

}
