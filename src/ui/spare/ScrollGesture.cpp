/*
 * Turns the touches of each frame into steps for listeners. ScrollGesture follows a single finger
 * from its first contact and tells how far it went; ScaleGesture compares the distance of two
 * fingers with that of the frame before. Listeners are called directly, in the order in which they
 * were added.
 */
#include "ui/spare/ScrollGesture.h"

#include "engine/device/Input.h"
#include "engine/draw/Camera.h"

namespace game {

DESCRIBE(ScrollGesture) { d.base<Scriptlet>(); }
DESCRIBE(ScaleGesture) {
    d.base<Scriptlet>();
    d.call("zoomIn", &ScaleGesture::zoomIn);
    d.call("zoomOut", &ScaleGesture::zoomOut);
}

void ScrollGesture::onFrame() {
    auto& touches = Input::touches();
    if (touches.size() != 1) {
        fingerId_ = -1;
        return;
    }
    auto& touch = touches[0];
    // A finger is followed only if its Began is seen here. One that remains after a second finger
    // has left is therefore ignored until it is put down anew.
    if (touch.finger != fingerId_) {
        fingerId_ = touch.phase == Touch::Phase::Began ? touch.finger : -1;
        lastTouchPos_ = touch.position;
        return;
    }
    bool isOver = touch.phase == Touch::Phase::Ended;
    if (touch.phase != Touch::Phase::Moved && !isOver) return;
    // The position is stored even when the step is too short to tell, so steps of a pixel or less
    // don't add up.
    Vec2 before = std::exchange(lastTouchPos_, touch.position);
    constexpr float trembling = 1; // pixels
    if ((touch.position - before).length() > trembling && Camera::main()) {
        auto inWorld = [](Vec2 point) { return Camera::main()->screenToWorld(Vec3(point)).xy(); };
        Vec2 step = inWorld(touch.position) - inWorld(before);
        for (auto* listener : listeners_) isOver ? listener->onThrow(step) : listener->onMove(step);
    }
    if (isOver) fingerId_ = -1;
}

void ScaleGesture::onFrame() {
    auto& touches = Input::touches();
    if (touches.size() != 2) return;
    Vec2 now = touches[0].position - touches[1].position;
    // Takes this frame's movement back: fingers now 220 apart that moved 20 away from each other
    // were 200 apart, which gives a scale of 1.1.
    Vec2 before = now - (touches[0].movement - touches[1].movement);
    // Fingers that were at one point have no distance to divide by.
    if (before.length() > 0) tell(now.length() / before.length());
}

void ScaleGesture::tell(float scale) {
    for (auto* listener : listeners_) listener->onScale(scale);
}

}
