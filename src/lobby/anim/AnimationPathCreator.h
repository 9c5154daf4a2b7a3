// Moves a node along a written way over the island, and turns a body into its direction. A curve says which share of the
// way is covered when; beyond the end the node waits until the curve brings it back.
#pragma once

#include "core/game.h"
#include "engine/base/Curve.h"
#include "engine/motion/BezierPath.h"
#include "engine/scene/SceneNode.h"

namespace game {

struct AnimationPathVector {
    Vec3 pointObject;
    Vec3 bezierCpk1,
        bezierCpk2; // the controls where the curve leaves this point and where it reaches the next one
    static void describe(Describe<AnimationPathVector>&);
};

struct AnimationPathVariant {
    std::string pathName = "default";
    float animationTime = 10; // seconds
    Curve mainAnimationCurve = Curve::linear(0, 0, 1, 1);
    std::vector<AnimationPathVector> pathVectors;
    static void describe(Describe<AnimationPathVariant>&);
};

class AnimationPathCreator : public Scriptlet {
public:
    Ref<SceneNode> tweenObject, rotationBody; // what travels, and what is turned
    float flatness = 0.58f;                   // of a circle on the ground, by which the body is turned
    std::vector<AnimationPathVariant> pathVariants;

    void playAnimation(const std::string& name = "default"); // an unknown one changes nothing
    virtual void stop();                                     // at the first point
    bool isTween() const { return isTween_; }

    void onStart() override { playAnimation(); }
    void onFrame() override;
    static void describe(Describe<AnimationPathCreator>&);

protected:
    virtual void init();
    virtual void tween();

private:
    void rotateObject();

    bool isTween_ = false;
    const AnimationPathVariant* variant_ = nullptr;
    BezierPath path_;
    double startTime_ = 0;
    Vec2 prevPoint_; // where the body was turned last
};

}
