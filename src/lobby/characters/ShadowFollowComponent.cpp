/*
 * Moves its node to the x of the rig's target late in each frame; y and z stay.
 */
#include "lobby/characters/ShadowFollowComponent.h"

namespace game {

DESCRIBE(ShadowFollowComponent) { d.base<Scriptlet>(); }

void ShadowFollowComponent::init(Ref<IsoAliveRig> rig) {
    // A rig without a target leaves the earlier one in use.
    if (rig && rig->shadowFollowTarget) rig_ = std::move(rig);
}

void ShadowFollowComponent::onLateFrame() {
    if (!rig_ || !rig_->shadowFollowTarget) return;
    Vec3 place = node()->position();
    place.x = rig_->shadowFollowTarget->position().x;
    node()->setPosition(place);
}

}
