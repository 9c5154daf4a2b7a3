// The lowest frame rate of each quarter of a second, on a label that is red at 0 and green near what the game aims at.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class LowestFrameRate {
public:
    void measure(Label& label, std::string_view format = "{0}"); // once a frame

private:
    static constexpr double lowestFpsTime = 0.25;

    double shownFor_ = 0;
    int lowest_ = std::numeric_limits<int>::max();
};

}
