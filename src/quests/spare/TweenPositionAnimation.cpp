/*
 * Moves a node along a single Bezier curve while scaling it. The order is init, which lays the
 * path, then startAnimation, which runs both tweens, then onLanded, which reports the end to the
 * base class. The variant for coins finds its two places itself and can fly the same way in
 * reverse.
 */
#include "quests/spare/TweenPositionAnimation.h"

#include "data/entities/Resources.h"
#include "engine/motion/Tween.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(TweenPositionAnimation) {
    d.base<QuestLogAnimation>();
    d.field("curve", &TweenPositionAnimation::curve);
    d.field("speedAnimation", &TweenPositionAnimation::speedAnimation);
    d.field("endScaleValue", &TweenPositionAnimation::endScaleValue);
    d.field("deflection", &TweenPositionAnimation::deflection);
    d.field("startFlySound", &TweenPositionAnimation::startFlySound);
    d.field("endFlySound", &TweenPositionAnimation::endFlySound);
}
DESCRIBE(CoinsTopPanelFlyAnimation) {
    d.base<TweenPositionAnimation>();
    d.field("direction", &CoinsTopPanelFlyAnimation::direction);
}

void TweenPositionAnimation::init(const std::vector<Value>& parameters) {
    if (parameters.size() < 2) return;
    startPosition_ = parameters[0].as<Vec3>();
    targetPosition_ = parameters[1].as<Vec3>();
    generatePath();
    float* settings[] = {&speedAnimation, &endScaleValue, &deflection};
    // Parameters 2, 3 and 4 go to speed, end scale and deflection; an empty one keeps the present
    // value, and further ones are ignored.
    for (size_t i = 2; i < std::min<size_t>(parameters.size(), 5); ++i)
        if (parameters[i]) *settings[i - 2] = parameters[i].to<float>();
}

// The inner points lie at one and two thirds of the straight line, pushed sideways. From (0, 0) to
// (3, 0) with deflection 0.4 they are (1, -0.4) and (2, -0.4). The length is that of the three
// straight pieces, about 3.15, so at speed 2 the flight takes about 1.58 seconds.
void TweenPositionAnimation::generatePath() {
    transitionPoints_.front() = startPosition_;
    transitionPoints_.back() = targetPosition_;
    float length = 0;
    for (size_t i = 1; i < transitionPoints_.size(); ++i) {
        Vec3 point = startPosition_ + (targetPosition_ - startPosition_) * (float(i) / 3);
        Vec3 way = (targetPosition_ - point).normalised();
        if (i < 3) transitionPoints_[i] = point + Vec3(way.y, -way.x) * deflection;
        length += (transitionPoints_[i] - transitionPoints_[i - 1]).length();
    }
    timeToFly = double(length / speedAnimation);
    hasPath_ = true;
}

void TweenPositionAnimation::startAnimation(Ref<SceneNode> additionalObject) {
    // Without a path it finishes at once, so that whoever waits for the end is still told.
    if (!hasPath_) return onLanded();
    if (additionalObject || !tweenedSceneNode_)
        tweenedSceneNode_ = additionalObject ? additionalObject : node();
    // A zero vector means that no scale has been kept yet. Later flights start from the kept one,
    // since the last flight left the node at its end scale.
    if (scaleBackup_ == Vec3())
        scaleBackup_ = tweenedSceneNode_->localScale();
    else
        tweenedSceneNode_->setLocalScale(scaleBackup_);
    tweenedSceneNode_->setPosition(startPosition_);
    tweenedSceneNode_->setActive(true);
    if (!startFlySound.empty()) AudioManager::instance()->soundController().play(startFlySound);
    BezierPath path;
    path.add(transitionPoints_[0], transitionPoints_[1], transitionPoints_[2], transitionPoints_[3]);
    // Both tweens have the same duration and curve, so one callback is enough for the end of both.
    Tween::bezier(tweenedSceneNode_, path, timeToFly)
        .ease(curve)
        .realTime()
        .onComplete({this, &TweenPositionAnimation::onLanded});
    Tween::scale(tweenedSceneNode_, endScaleValue, timeToFly).ease(curve).realTime();
}

void TweenPositionAnimation::onLanded() {
    if (!endFlySound.empty()) AudioManager::instance()->soundController().play(endFlySound);
    finishAnimation();
}

void TweenPositionAnimation::resetAnimation() {
    if (!tweenedSceneNode_) return;
    tweenedSceneNode_->setPosition(startPosition_);
    tweenedSceneNode_->setLocalScale(scaleBackup_);
}

void CoinsTopPanelFlyAnimation::init(const std::vector<Value>& parameters) {
    if (!parameters.empty()) direction = parameters[0].as<bool>();
    auto gold = FlyingRewardDestination::container()->getDestination(Resources::goldResourceName);
    // Returning here sets no path; if there was none before, startAnimation ends at once.
    if (!gold) return;
    // Set this early because startAnimation reads the node's scale before the base class would
    // choose a node.
    tweenedSceneNode_ = node();
    Vec3 here = node()->position(), there = gold->transform()->position();
    TweenPositionAnimation::init(direction ? std::vector<Value>{there, here}
                                           : std::vector<Value>{here, there});
}

// On its way from the gold it grows to its own size.
void CoinsTopPanelFlyAnimation::startAnimation(Ref<SceneNode> additionalObject) {
    auto& flown = additionalObject ? additionalObject : tweenedSceneNode_;
    if (direction && flown) {
        // The two sizes change places: with an own scale of 1 and endScaleValue 0.5, the node is
        // set to 0.5 and the tween leads to 1. It has to happen before the base class keeps the
        // starting scale.
        float size = std::exchange(endScaleValue, flown->localScale().x);
        flown->setLocalScale({size, size, 1});
    }
    TweenPositionAnimation::startAnimation(additionalObject);
}

}
