/*
 * Each frame, takes a world position through the viewport of the camera that shows it into the
 * world of this node's own camera, and puts the node there. The position is that of a followed
 * node or a fixed one. Both setters look up the cameras, and without them a frame changes nothing.
 */
#include "ui/spare/FollowTargetComponent.h"

#include "ui/view/UITools.h"

namespace game {

DESCRIBE(FollowTargetComponent) {
    d.base<Scriptlet>();
    d.field("stayOnScreen", &FollowTargetComponent::stayOnScreen);
    d.field("marginIsScreenFraction", &FollowTargetComponent::marginIsScreenFraction);
    d.field("marginLeftBottom", &FollowTargetComponent::marginLeftBottom);
    d.field("marginRightTop", &FollowTargetComponent::marginRightTop);
}

void FollowTargetComponent::setFollowTarget(const Ref<SceneNode>& followTarget) {
    followTarget_ = followTarget;
    thisCamera_ = UITools::findCameraForLayer(node()->layer);
    // A fixed position is therefore read in the world of the own camera.
    targetCamera_ = followTarget ? UITools::findCameraForLayer(followTarget->layer) : thisCamera_;
}

void FollowTargetComponent::setFollowPosition(Vec3 followPosition) {
    // The target has to go, or onFrame would overwrite the position with the target's.
    setFollowTarget(nullptr);
    followPosition_ = followPosition;
}

void FollowTargetComponent::onFrame() {
    if (!thisCamera_ || !targetCamera_) return;
    if (followTarget_) followPosition_ = followTarget_->position();
    auto inOwnWorld = [this](Vec2 viewport) { return thisCamera_->viewportToWorld(Vec3(viewport)).xy(); };
    Vec2 place = inOwnWorld(targetCamera_->worldToViewport(followPosition_).xy());
    if (stayOnScreen) {
        Vec2 low = inOwnWorld({0, 0}), high = inOwnWorld({1, 1});
        Vec2 unit = marginIsScreenFraction ? high - low : Vec2(1, 1);
        // If the screen spans 0 to 10, margins of 0.1 keep the node within 1 to 9 as fractions,
        // but within 0.1 to 9.9 as units.
        Vec2 least = low + marginLeftBottom * unit, most = high - marginRightTop * unit;
        // The lower bound is applied last, so it wins when the margins leave no room.
        place = {std::max(std::min(place.x, most.x), least.x), std::max(std::min(place.y, most.y), least.y)};
    }
    node()->setPosition({place.x, place.y, node()->position().z});
}

}
