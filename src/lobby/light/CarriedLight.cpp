/*
 * Copies a bone's position plus the offset to its node in each late frame; without doll or bone
 * the node stays put.
 */
#include "lobby/light/CarriedLight.h"

#include "engine/motion/Skeletal.h"

namespace game {

DESCRIBE(CarriedLight) {
    d.base<Scriptlet>();
    d.field("bone", &CarriedLight::bone);
    d.field("offset", &CarriedLight::offset);
}

void CarriedLight::onLateFrame() {
    auto doll = node()->inParents<Skeletal>();
    if (auto hand = doll ? doll->bone(bone) : nullptr) node()->setPosition(hand->position() + Vec3(offset));
}

}
