#include "engine/draw/FramePace.h"

namespace engine {

double FramePace::seconds(double shown) const {
    if (screen < 1 || shown < 0) return 1.0 / target;
    // The card waits for one picture of the screen by itself, and a fast screen shows more of them meanwhile. Where somebody
    // has told the card not to wait, at least half the time has to pass.
    double more = std::max(std::round(double(screen) / target) - 1, 0.0);
    return std::max(shown + more / screen, 0.5 / target);
}

}
