// How long frames take, so that a screen shows each picture equally long.
#pragma once

namespace engine {

struct FramePace {
    int target = 60; // frames a second that are wanted
    int screen = 0;  // pictures a second of the screen, if the graphics card waits for it; 0: it doesn't

    // Seconds from the beginning of a frame to that of the next one, if its picture was shown so long after the beginning;
    // below 0: it wasn't.
    double seconds(double shown) const;
};

}
