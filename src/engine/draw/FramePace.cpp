#include "engine/draw/FramePace.h"

namespace engine {

double FramePace::seconds(double shown) const {
    if (screen < 1 || shown < 0) return 1.0 / target;
    // The card waits for one picture of the screen by itself; a fast screen shows more of them meanwhile.
    double pictures = std::max(std::round(double(screen) / target), 1.0);
    // Some cards only say that they wait.
    double least = std::min(0.8 * pictures / screen, 1.0 / target);
    return std::max(shown + (pictures - 1) / screen, least);
}

}
