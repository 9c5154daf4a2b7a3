// The blocks hop off the board in a wave from its middle, then frame and ground sink below the screen as one.
#pragma once

#include "presentation/scenarios/BasePreWinAnimation.h"

namespace game {

class HopPreWinAnimation : public BasePreWinAnimation {
public:
    double hopTime = 0.2, ringDelay = 0.02,
           sinkTime = 0.25; // seconds: of a block, from ring to ring, of the board
    float height = 0.3f;    // of a hop, in cells

    double hideIngameParts() override;

    static void describe(Describe<HopPreWinAnimation>&);

private:
    static void clearAir(SceneNode& board);
};

}
