// The ribbon at the upper edge of the board's frame has room for one message. What is stronger makes the one before give
// way, what is weaker isn't said.
#pragma once

#include "core/game.h"
#include "engine/base/Lock.h"
#include "engine/base/Vec3.h"

namespace game {

class UpperEdge {
public:
    // Held as long as it is read. An empty lock: there is something stronger.
    [[nodiscard]] static Lock take(int strength, Action<> giveWay);
    // Where the middle of something so high is, if it shall cover no block, and its size, for it to stay on the screen.
    static Vec3 place(float height);
    static float sizeOf(float height);

private:
    static inline int strength_ = 0, turn_ = 0;
    static inline Action<> giveWay_;
};

}
