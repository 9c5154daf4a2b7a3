// Lets a move carry its person along: while it is on, the person goes where the root bone goes, and what is seen stays
// where it was.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace engine {
class Animator;
}

namespace game {

class AnimatorTransformCompensator : public Scriptlet {
public:
    Ref<SceneNode> boneRoot;
    bool xPos = true, yPos = true, zPos = true; // the axes on which the person follows
    bool xRot = true, yRot = true, zRot = true; // about which doRotation() turns

    // The person, their heading, and what holds the view.
    void init(Ref<SceneNode> posTarget, Ref<SceneNode> rotateTarget, Ref<SceneNode> posComp,
              const Ref<Animator>& animator);
    void deInit(const Ref<Animator>& animator);

    void activateCompensation(); // from where the view is now
    void disableCompensator();
    void pauseCompensator() { isPaused_ = true; }
    void resumeCompensator() { isPaused_ = false; }
    void resetCompensationPositions();
    void doRotation(float angle);

    void onLateFrame() override;
    static void describe(Describe<AnimatorTransformCompensator>&);

private:
    Ref<SceneNode> posTarget_, rotateTarget_, posComp_;
    std::optional<Vec3> anchor_; // none: it is off
    bool isPaused_ = false;
};

}
