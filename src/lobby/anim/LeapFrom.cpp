/*
 * On start it puts its node where the named thing stands, tweens it in an arc back to where it was
 * placed, then switches it off; if the thing isn't found, the node stays untouched.
 */
#include "lobby/anim/LeapFrom.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/motion/Tween.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(LeapFrom) {
    d.base<Scriptlet>();
    d.field("person", &LeapFrom::person);
    d.field("seconds", &LeapFrom::seconds);
    d.field("height", &LeapFrom::height);
}

void LeapFrom::onStart() {
    auto field = S::di<IsoFieldController>();
    auto from = field ? field->getIsoFieldObjectByName(person) : nullptr;
    if (!from) return;
    Vec3 end = node()->position(), start = Vec3(from->node()->position().xy(), end.z);
    if (end.x < start.x) node()->setLocalScale({-1, 1, 1}); // the doll looks right
    node()->setPosition(start);
    Tween::value(node(), 0, 1, seconds,
                 {this,
                  [this, start, end](float t) {
                      Vec3 place = start + (end - start) * t;
                      // 4t(1 - t) is 0 at both ends and 1 halfway: with height 0.5 it lifts by
                      // 0.375 at t = 0.25.
                      place.y += height * 4 * t * (1 - t);
                      node()->setPosition(place);
                  }})
        .onComplete({this, [this] { node()->setActive(false); }});
}

}
