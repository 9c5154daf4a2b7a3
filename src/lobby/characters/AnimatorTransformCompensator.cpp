/*
 * Turns movement that an animation puts into a bone into movement of the object itself. While an
 * anchor is set, each late frame moves the target to where the bone is, then puts the compensating
 * node back at the anchor, so that the movement isn't seen twice. The axis flags choose which
 * coordinates take part. Without an anchor, or while paused, nothing is moved.
 */
#include "lobby/characters/AnimatorTransformCompensator.h"

#include "engine/draw/IsoObject.h"
#include "engine/draw/IsoWorld.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Scenes.h"
#include "lobby/characters/AnimatorTransformCompensatorStateBehaviour.h"

namespace game {

DESCRIBE(AnimatorTransformCompensator) {
    using Compensator = AnimatorTransformCompensator;
    d.base<Scriptlet>();
    d.field("boneRoot", &Compensator::boneRoot);
    d.field("xPos", &Compensator::xPos);
    d.field("yPos", &Compensator::yPos);
    d.field("zPos", &Compensator::zPos);
    d.field("xRot", &Compensator::xRot);
    d.field("yRot", &Compensator::yRot);
    d.field("zRot", &Compensator::zRot);
}

void AnimatorTransformCompensator::init(Ref<SceneNode> posTarget, Ref<SceneNode> rotateTarget,
                                        Ref<SceneNode> posComp, const Ref<Animator>& animator) {
    posTarget_ = std::move(posTarget);
    rotateTarget_ = std::move(rotateTarget);
    posComp_ = std::move(posComp);
    for (auto& hook : animator->hooks<AnimatorTransformCompensatorStateBehaviour>()) hook->init(this);
}

void AnimatorTransformCompensator::deInit(const Ref<Animator>& animator) {
    if (!animator) return;
    for (auto& hook : animator->hooks<AnimatorTransformCompensatorStateBehaviour>()) hook->deInit();
}

void AnimatorTransformCompensator::activateCompensation() {
    // Activating again keeps the first anchor; a new one is taken only after disableCompensator.
    if (!anchor_ && posComp_) anchor_ = posComp_->position();
}

void AnimatorTransformCompensator::disableCompensator() {
    anchor_.reset();
    isPaused_ = false;
}

void AnimatorTransformCompensator::resetCompensationPositions() {
    // The anchor stays, so a running compensation places the node anew in the next late frame.
    if (posComp_) posComp_->setLocalPosition({});
}

// Adds the same angle to each chosen axis, whether or not an anchor is set.
void AnimatorTransformCompensator::doRotation(float angle) {
    if (!rotateTarget_) return;
    Vec3 euler = rotateTarget_->localEuler();
    if (xRot) euler.x += angle;
    if (yRot) euler.y += angle;
    if (zRot) euler.z += angle;
    rotateTarget_->setLocalEuler(euler);
}

void AnimatorTransformCompensator::onLateFrame() {
    if (isPaused_ || !anchor_ || !posTarget_ || !posComp_) return;
    auto choose = [this](Vec3 followed, Vec3 other) {
        return Vec3(xPos ? followed.x : other.x, yPos ? followed.y : other.y, zPos ? followed.z : other.z);
    };
    // Read before the target moves. With only xPos set, a bone at x 3 and a target at (1, 2) give
    // (3, 2).
    Vec3 place = choose(boneRoot->position(), posTarget_->position());
    auto world = Scenes::find<IsoWorld>();
    // An isometric object is placed in its world's coordinates and keeps its own height, so zPos
    // doesn't change it.
    if (auto iso = posTarget_->get<IsoObject>(); iso && world)
        iso->setPosition(world->toIso(place.xy(), iso->position().z));
    else
        posTarget_->setPosition(place);
    // Chosen axes are held at the anchor, the others go along with the target's new place.
    posComp_->setPosition(choose(*anchor_, posTarget_->position()));
}

}
