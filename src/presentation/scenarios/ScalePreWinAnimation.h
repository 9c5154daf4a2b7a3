// The board shrinks away in rings, from its centre to its edges.
#pragma once

#include "level/board/InGameGrid.h"
#include "presentation/scenarios/BasePreWinAnimation.h"

namespace game {

class ScalePreWinAnimation : public BasePreWinAnimation {
public:
    double timeToCell = 0.3, timeToWave = 0.1; // seconds for a position, and from one ring to the next
    // With acceleration the first two don't count, but these: rings a second, and 1 / seconds for a position. Both grow
    // with each ring.
    bool isAcceleration = false;
    double hideWaveSpeed = 10, hideWaveAcceleration = 10, cellCollapseSpeed = 3, cellCollapseAcceleration = 3;

    double hideIngameParts() override;
    static int ringOf(int column, int row, int width, int height); // 0 in the middle

    static void describe(Describe<ScalePreWinAnimation>&);

private:
    struct Ring {
        double delay, duration;
    };
    std::vector<Ring> rings(int count) const;
};

}
