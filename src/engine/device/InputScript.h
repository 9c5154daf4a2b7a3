// Simulated input. It takes the same road as real input: what is ordered now happens in the next frame.
#pragma once

#include "engine/device/InputEvent.h"
#include "engine/scene/SceneNode.h"

namespace engine {

class InputScript {
public:
    void press(Vec2 point, int finger = 0);
    void drag(Vec2 point, int finger = 0); // moves a pressed finger
    void release(int finger = 0);
    void tap(Vec2 point, int finger = 0);
    void tap(Ref<SceneNode> node); // its middle, as the cameras show it
    void wheel(Vec2 steps);
    void key(Key key); // down and up

    // Tells where a node stands on the screen. Set by what draws.
    static inline std::function<Vec2(const SceneNode&)> locate;

private:
    std::map<int, Vec2> points_; // of the pressed fingers
};

}
