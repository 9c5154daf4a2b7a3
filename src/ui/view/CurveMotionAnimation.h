// Flies its node along a curve through waypoints, such as a reward to its counter.
#pragma once

#include "engine/motion/Tween.h"
#include "ui/view/AnimatableBehaviour.h"

namespace game {

class CurveMotionAnimation : public AbstractAnimatableBehaviour {
public:
    Ref<SceneNode> movableSceneNode;        // none: its own
    Ref<SceneNode> parentTransform;         // what is below it are the waypoints
    Ref<SceneNode> finishLocation;          // the last one, if any
    std::vector<Ref<SceneNode>> transforms; // or these
    bool deactivateTransforms = true;       // hides the waypoints
    bool reversePath = false;
    float tweenTime = 2; // seconds
    bool ignoreTimeScale = true;
    Curve curve = Curve::linear(0, 0, 1, 1);
    float endScale = 1;
    bool orientToPath = false;

    void startCurveAnimation(Action<> callback = {});
    void resetCurveAnimation(); // puts what was moved back to where it began

    static void describe(Describe<CurveMotionAnimation>&);

protected:
    bool start(const std::string& name) override;
    void stop() override;
    virtual Vec3 startPosition() const;
    virtual Vec3 endPosition() const;

private:
    std::vector<Ref<SceneNode>> waypoints() const;
    Ref<SceneNode> moved() const;

    Tween flight_, growth_;
    Vec3 homePosition_, homeScale_{1, 1, 1};
    Quat homeRotation_;
    bool hasFlown_ = false;
};

}
