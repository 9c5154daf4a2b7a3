// What can be touched: a component on the node of a graphic or collider, or above it. A press is followed by moves,
// by the release, and by a click when the finger is still on it then.
#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Vec2.h"

namespace engine {

class Camera;

struct PointerEvent {
    int finger;
    Vec2 position, movement; // screen pixels
    Ref<Camera> camera;      // through which the thing was touched
};

class IPointer {
public:
    virtual ~IPointer() = default;
    virtual void onDown(const PointerEvent&) {}
    virtual void onDrag(const PointerEvent&) {}
    virtual void onUp(const PointerEvent&) {}
    virtual void onClick(const PointerEvent&) {}
};

}
