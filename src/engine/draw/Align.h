// Where something lies in a larger rectangle.
#pragma once

namespace engine {

enum class Align { UpperLeft, Upper, UpperRight, Left, Centre, Right, LowerLeft, Lower, LowerRight };

constexpr float shareRight(Align align) {
    return float(int(align) % 3) / 2;
} // of the free space, on its left side
constexpr float shareUp(Align align) { return float(2 - int(align) / 3) / 2; } // likewise, below

}
