// What the player's next moves would bring the goals, by the swaps that a board offers. So a board also counts for goals of
// which its cells alone promise nothing: boxes, chains and all else that is hit.
#pragma once

#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

class NextSwaps {
public:
    int best = 6; // so many swaps count: the player finds a good one, but not always the best
    // What else serves a goal in the moves after, each in pieces of it: to wear down what stands in the way, a match that
    // can be made beside it, and bonuses, by their reach.
    float hitWorth = 0.15f, nearWorth = 0.08f;
    float newBonusWorth = 0.25f, bonusWorth = 0.1f;
    float hourglassWorth = 0.1f; // of a whole goal: what the moves that it gives bring

    // The progress of each goal.
    ConditionValues gains(Simulation& simulation, const GameState& board) const;

private:
    struct Sides { // what isn't a goal itself
        int hits = 0;
        float bonuses = 0;
        int hourglasses = 0;
        int cables = 0; // the steps that they still have to go to the lamps
    };
    static Sides sides(const Simulation& simulation, const GameState& board, CellSet cells);
    float standing(const GameState& board, CellSet notPlain, const Sides& sides) const;
};

}
