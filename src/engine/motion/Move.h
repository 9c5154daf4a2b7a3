// A clip that a skeleton plays.
#pragma once

#include "engine/motion/Clip.h"

namespace engine {

class Move : public Clip {
public:
    double way = 0; // of a walk: how far its feet carry in its length, in tiles

    static void describe(Describe<Move>&);
};

}
