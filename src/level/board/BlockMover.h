// How a block moves within its slot: in from where it stood before, and for a moment against gravity, as in a breath.
#pragma once

#include "engine/motion/Tween.h"
#include "level/board/Block.h"
#include "level/board/Gravity.h"

namespace game {

class BlockMover {
public:
    // Within a swap both move side by side, one over the other.
    enum class Pass { Alone, Over, Under };

    void moveIn(const LifeRef<Block>& block, double seconds, Pass pass); // at once when there is no time
    bool isCompleted() const { return !move_.isRunning() && !pulse_.isRunning(); }
    static void lean(const LifeRef<Block>& block, GravityDir gravity);

private:
    Tween move_, pulse_;
};

}
