#include "engine/draw/FramePace.h"

namespace engine {

double FramePace::seconds(double shown) const {
    if (screen < 1 || shown < 0) return 1.0 / target;
    // For so many pictures of the screen a frame is shown: rather more frames than wanted than far fewer.
    double pictures = std::max(std::ceil(double(screen) / target - 0.5), 1.0);
    // Some cards only say that they wait.
    double least = std::min(0.8 * pictures / screen, 1.0 / target);
    // The card has waited for one of them by itself, and a long frame has used up more.
    double passed = std::max(std::round(shown * screen), 1.0);
    return std::max(shown + std::max(pictures - passed, 0.0) / screen, least);
}

}
