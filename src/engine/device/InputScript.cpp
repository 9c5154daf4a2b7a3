/*
 * Turns a script's gestures into the input events that a device would bring and queues them with
 * Input::add; all it remembers is the last point of each finger.
 */
#include "engine/device/InputScript.h"

#include "engine/device/Input.h"

namespace engine {

using Kind = InputEvent::Kind;

void InputScript::press(Vec2 point, int finger) {
    points_[finger] = point;
    Input::add({.kind = Kind::Press, .finger = finger, .point = point});
}

void InputScript::drag(Vec2 point, int finger) {
    points_[finger] = point;
    Input::add({.kind = Kind::Move, .finger = finger, .point = point});
}

void InputScript::release(int finger) {
    // The caller gives no point here, so the finger's last one from press or drag is used. It
    // stays stored afterwards.
    Input::add({.kind = Kind::Release, .finger = finger, .point = points_[finger]});
}

void InputScript::tap(Vec2 point, int finger) {
    press(point, finger);
    release(finger);
}

void InputScript::tap(Ref<SceneNode> node) {
    if (!locate) throw Error("nothing draws " + node->name);
    tap(locate(*node));
}

void InputScript::wheel(Vec2 steps) { Input::add({.kind = Kind::Wheel, .point = steps}); }

void InputScript::key(Key key) {
    Input::add({.kind = Kind::KeyDown, .key = key});
    Input::add({.kind = Kind::KeyUp, .key = key});
}

}
