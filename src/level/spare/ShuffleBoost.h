// Mixes the blocks of the board. It breaks off when there are fewer than two that can move.
#pragma once

#include "level/boosts/Boost.h"

namespace game {

class ShuffleBoost : public Boost {
public:
    static void describe(Describe<ShuffleBoost>&);

protected:
    void act() override;

private:
    Steplet mix();
};

}
