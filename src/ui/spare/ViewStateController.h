// Looks of a thing under names, each a little different every time: its size, its turn, its motion, its sound.
#pragma once

#include "core/game.h"
#include "engine/device/AudioSource.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneNode.h"

namespace game {

struct ViewStateModel {
    std::string name;
    // What has no node or no source stays as it is.
    Ref<SceneNode> scaleRoot;
    Vec3 minScale{1, 1, 1}, maxScale{1, 1, 1};
    Ref<SceneNode> rotationRoot;
    Vec3 minRotate, maxRotate; // degrees
    Ref<Animator> animator;
    std::string animatorTrigger;         // the animator's "random" tells it a number from 0 to 1
    std::vector<Ref<AudioSource>> sound; // one of them

    void apply() const;
    static void describe(Describe<ViewStateModel>&);
};

class ViewStateController : public Scriptlet {
public:
    std::vector<ViewStateModel> stateModels;

    void activateState(const std::string& stateName); // the first one of this name; none: a warning

    static void describe(Describe<ViewStateController>&);
};

}
