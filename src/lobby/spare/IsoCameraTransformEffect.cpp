/*
 * Copies its node's rotation to the lobby's camera, which is looked up each time this is enabled.
 */
#include "lobby/spare/IsoCameraTransformEffect.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(IsoCameraTransformEffect) {
    d.base<Scriptlet>();
    d.field("applyEffectOnUpdate", &IsoCameraTransformEffect::applyEffectOnUpdate);
}

void IsoCameraTransformEffect::onEnable() { camera_ = S::di<CameraController>(); }

void IsoCameraTransformEffect::onFrame() {
    // Once switched off, nothing here turns the camera back.
    if (applyEffectOnUpdate && camera_) camera_->node()->setRotation(node()->rotation());
}

}
