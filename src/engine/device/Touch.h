// A finger on the screen, or the left mouse button as finger 0. Points are pixels from the lower left.
#pragma once

#include "engine/base/Vec2.h"

namespace engine {

struct Touch {
    enum class Phase { Began, Moved, Stationary, Ended, Cancelled };

    int finger = 0;
    Phase phase = Phase::Began;
    Vec2 position, movement; // movement since the last frame
    bool onUi = false;       // began on a widget that takes touches
};

}
