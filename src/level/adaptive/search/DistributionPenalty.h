// How far the colours on a board have strayed from what the generators drop: the lower the better.
#pragma once

#include "level/adaptive/search/SimpleGenerator.h"
#include "level/adaptive/simulation/GameState.h"

namespace game::simulation {

class DistributionPenalty {
public:
    // The first formula, V1, is kept for comparisons: it reads the chances by their place in the list and not by their
    // colour, and looks at the farthest colour only.
    DistributionPenalty(const GeneratorMap& generators, bool isFixed);

    float operator()(const GameState& board) const { return isFixed_ ? computeV2(board) : computeV1(board); }

private:
    using Shares = std::array<float, 9>; // the seven colours, small bombs and pearls

    static int slotOf(int code); // -1: not counted
    Shares sharesOn(const GameState& board) const;
    float computeV1(const GameState& board) const;
    float computeV2(const GameState& board) const;

    bool isFixed_;
    Shares chances_{};
};

}
