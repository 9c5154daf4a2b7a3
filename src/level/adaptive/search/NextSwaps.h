// What the player's next swaps would bring the goals. So a board also counts for goals of which its cells alone promise
// nothing: boxes, chains and all else that is hit.
#pragma once

#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

class NextSwaps {
public:
    int best = 3; // so many swaps count: the player finds a good one, but not always the best
    // What else a swap is good for, as shares of a goal: to wear down what stands in the way, and to make bonuses.
    float hitWorth = 0.03f, bonusWorth = 0.03f;

    // The progress of each goal, on average over the best swaps.
    ConditionValues gains(Simulation& simulation, const GameState& board) const;

private:
    float sideWorth(const GameState& board, CellSet cells) const;
};

}
