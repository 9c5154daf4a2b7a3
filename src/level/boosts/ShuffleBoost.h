#pragma once

#include "level/boosts/Boost.h"

namespace game {

// Mixes the blocks of the board. It breaks off when there are fewer than two that can move.
class ShuffleBoost : public Boost {
public:
    static void describe(Describe<ShuffleBoost>&);

protected:
    void act() override;

private:
    Steplet mix();
};

}
