/*
 * Shifts a node by x and y from where it stood at its creation, turns it to the angle, and picks
 * the picture to draw.
 */
#include "engine/motion/Bone.h"

namespace engine {

DESCRIBE(Bone) {
    d.base<Scriptlet>();
    d.field("looks", &Bone::looks);
    d.field("shows", &Bone::shows);
    d.field("order", &Bone::order);
    d.field("hangs", &Bone::hangs);
    d.field("angle", &Bone::angle);
    d.field("x", &Bone::x);
    d.field("y", &Bone::y);
}

void Bone::onCreate() {
    placed_ = {x, y, angle};
    // With the node at 5 and x at 1 the joint is 4; when x becomes 3, place() puts the node at 7.
    joint_ = node()->localPosition() - Vec3(x, y, 0);
}

Ref<Sprite> Bone::sprite() const {
    auto look = looks.find(shows);
    if (look == looks.end()) look = looks.begin();
    return look == looks.end() ? nullptr : look->second;
}

void Bone::place() {
    Vec3 wanted(x, y, angle);
    if (wanted == placed_) return;
    placed_ = wanted;
    node()->setLocalPosition(joint_ + Vec3(x, y, 0));
    node()->setLocalRotation(Quat::about({0, 0, 1}, angle));
}

}
