// The camera that commands of a conversation move. Nobody has it until one of them asks; then the player can't move it, and
// when it is released all is as it was before.
#pragma once

#include "core/game.h"
#include "engine/base/Lock.h"
#include "engine/draw/Camera.h"
#include "engine/scene/SceneNode.h"

namespace game {

class SequencerCamera {
public:
    struct Pose {
        Vec3 position;
        Quat rotation;
        float size = 0;
    };

    Ref<Camera> take();               // the scene's own one, unless another was named; absent: there is none
    void switchTo(Ref<Camera> other); // which is taken now
    void release();

    Pose pose() const;
    void setPose(const Pose& pose) const;
    // Where a camera stands that sees the subject from that angle: a node of the template "Default Camera Angles", or of the
    // scene. "default" is the one that the subject names itself, "original" where the camera was before.
    std::optional<Pose> poseOf(std::string angle, const Ref<SceneNode>& subject);

private:
    Ref<Camera> camera_, original_;
    Pose before_; // of camera_
    bool isTaken_ = false;
    Lock player_;
};

}
