// How blocks fall. Speeds in cells a second, times in seconds.
#pragma once

#include "core/registry/SingletonAssetlet.h"

namespace game {

class CollapseTweenParams : public SingletonAssetlet<CollapseTweenParams> {
public:
    float fallingDelay = 0.03f; // from a position's becoming free to the start of the next block
    float startSpeed = 3, acceleration = 32, maxSpeed = 15;
    float teleportTime = 0.07f; // for vanishing, and for appearing
    bool diagonalFall = true;

    static void describe(Describe<CollapseTweenParams>&);
};

}
