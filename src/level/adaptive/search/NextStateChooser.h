// Searches simulated boards for the next refill, or for the player's next swap. It serves one search and its thread.
#pragma once

#include "level/adaptive/search/GenerationQueues.h"
#include "level/adaptive/search/SimpleGenerator.h"
#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

class NextStateChooser {
public:
    // `simpleMode` as Adaptivity has it. The stop token ends a search early, with what it has found so far.
    NextStateChooser(std::shared_ptr<const LevelTables> level, const GeneratorMap& generators,
                     bool simpleMode, Simulation::Switches switches, engine::Random& random,
                     std::stop_token stop = {});

    struct Choice {
        GameState board;
        std::optional<Move> move; // when the player is next
        GenerationQueues queues;  // in simple mode
        float value = 0;
    };
    // None when no refill changes the board. `forcePlayer`: the swaps, even if blocks would still fall.
    std::optional<Choice> getTheBestGameState(const GameState& current, bool forcePlayer = false);
    const std::vector<StateWithValue>& moves() const { return moves_; } // all swaps, after a player's search

    std::vector<std::pair<GameState, GenerationQueues>> generateRandomGameStatesWithHistory(
        const GameState& start, int amount);
    std::vector<GameState> generateRandomGameStates(const GameState& start, int amount);

    Simulation& simulation() { return simulation_; }
    int totalStatesConsidered() const { return considered_; }

private:
    Simulation simulation_;
    const GeneratorMap& generators_;
    std::vector<StateWithValue> moves_;
    int considered_ = 0;
};

}
