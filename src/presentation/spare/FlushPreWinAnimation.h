// A wave washes the blocks off the board.
#pragma once

#include "engine/base/Curve.h"
#include "presentation/scenarios/BasePreWinAnimation.h"

namespace game {

class FlushPreWinAnimation : public BasePreWinAnimation {
public:
    double totalTime = 1.5; // half of what it all takes
    double flushTime = 1, startDelay = 0,
           rowDelay = 1 / 12.0;     // of a block, of the first row, from row to row
    float dx = 0.3525f, dy = 8.46f; // the way of a block; sideways in turn to either side
    Curve curveX = Curve::linear(0, 0, 1, 1), curveY = curveX;
    Ref<SceneNode> wave; // the template; may be absent

    double hideIngameParts() override;

    static void describe(Describe<FlushPreWinAnimation>&);

private:
    void showWave();
    void flush(const Ref<SceneNode>& block, float side, double delay);
};

}
