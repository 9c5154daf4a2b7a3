// Walks a figure past fixed points, without any field, and lets it wave at the last one. Small turns happen on the way, great
// ones on the spot, with a clip of their own.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/scene/SceneNode.h"

namespace engine {
class Animator;
}

namespace game {

class IsoAliveWaypointTweener : public Scriptlet {
public:
    Ref<SceneNode> rotateableBody;
    Ref<Animator> animator;
    std::vector<Ref<SceneNode>> points;
    float baseSpeed = 4, turnDuration = 3; // a unit of the way takes turnDuration / baseSpeed seconds
    float rotationDelta = 45;              // from a direction to a heading, in degrees
    float maxNonAnimatigRotationAngle = 90;
    std::string turnLeftClipName = "Captain_TurnLeft", turnRightClipName = "Captain_TurnRight";

    void nextPoint(); // for events of clips

    void onStart() override;
    static void describe(Describe<IsoAliveWaypointTweener>&);

private:
    void go();
    void walkTo(Vec3 place);
    void turnTo(float heading, double seconds, Action<> done);
    Steplet turn(float heading, Action<> done);
    void wave();
    float headingTo(Vec3 place) const;
    float missingTurn(float heading) const;

    size_t goingTo_ = 0;
};

}
