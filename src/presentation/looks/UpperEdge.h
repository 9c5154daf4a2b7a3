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
    static Vec3 place(); // the ribbon's middle

private:
    static inline int strength_ = 0, turn_ = 0;
    static inline Action<> giveWay_;
};

}
