// Searches simulated boards for the next refill, or for the player's next swap. It serves one search and its thread.
//
// In simple mode many refills are looked at once each, and the best is the one that takes the goals, with what the board
// promises them, farthest towards the wanted band. Else there are few, with the swaps and refills that may follow, and a
// refill is good when it brings the goals near the middle of the band. A swap is good when it takes the goals far.
#pragma once

#include "engine/base/Stopwatch.h"
#include "level/adaptive/karma/AdaptivityVersionModel.h"
#include "level/adaptive/search/DistributionPenalty.h"
#include "level/adaptive/search/GameStateGenerator.h"
#include "level/adaptive/search/NextSwaps.h"

#include <stop_token>

namespace game::simulation {

class NextStateChooser {
public:
    // The stop token ends a search early, with what it has found so far.
    NextStateChooser(std::shared_ptr<const LevelTables> level, const GeneratorMap& generators,
                     const AdaptivityVersionModel& version, bool simpleMode, Simulation::Switches switches,
                     engine::Random& random, std::stop_token stop = {});

    // How wide and deep it looks. The first two are for refills and swaps below the root.
    int numStatesPerStep = 3, numMovesPerStep = 3;
    int maxMoveDepth = 0, maxCollapseDepth = 3;
    int generateStates = 50, generateFirstLayerStates = 1000;
    int maxStatesConsidered = 1000; // which is what ends a search…
    int maxExecutionTime = 400;     // … and this, in milliseconds, only where something is wrong
    // For a refill after which blocks match by themselves.
    float collapsePenalty = 0.004f, additionalCollapsePenalty = 0;
    float progressMultiplierDecay = 0; // what comes later counts less
    float noTargetsPenalty = 0.5f, noMovesPenalty = 0.5f;
    float distributionPenaltyK;
    float distributionWeight = 0.3f; // beside `colours`; in simple mode
    // In simple mode: the share of the band around its middle that is as good as the middle itself, and how hard it tries.
    float tolerance = 0, effort = 1;
    std::optional<NextSwaps> nextSwaps = NextSwaps(); // that may follow a refill; in simple mode
    void loadAdaptivityConstants();
    void loadBotConstants();

    ColourBalance colours; // of the level up to now; for simple mode

    struct Choice {
        GameState board;          // in simple mode after its first matches
        std::optional<Move> move; // when the player is next
        GenerationQueues queues;  // in simple mode
        float value = 0;
    };
    // None when no refill changes the board, or nothing can be done. `forcePlayer`: the swaps, even if blocks would fall.
    std::optional<Choice> getTheBestGameState(const GameState& current, bool forcePlayer = false);
    const std::vector<StateWithValue>& moves() const { return moves_; } // all swaps, after a player's search

    std::vector<std::pair<GameState, GenerationQueues>> generateRandomGameStatesWithHistory(
        const GameState& start, int amount);
    std::vector<GameState> generateRandomGameStates(const GameState& start, int amount); // the best first

    Simulation& simulation() { return simulation_; }
    int totalStatesConsidered() const { return considered_; }

private:
    struct Node { // of the tree
        float value;
        std::optional<GameState> first; // the step that leads there
        bool isMove = false;
    };
    struct Depth {
        int collapse = 0, move = 0;
    };

    bool isOver() const;
    ConditionValues wishes(const GameState& current) const;
    std::optional<Choice> findRefill(const GameState& current);
    Node search(const GameState& current, float alpha, float beta, Depth depth, bool forcePlayer);
    Node getGreatestDelta(std::vector<GameState> moves, float alpha, float beta, Depth depth);
    Node getLeastDelta(std::vector<GameState> refills, const GameState& current, float alpha, float beta,
                       Depth depth);
    void sortByEstimate(std::vector<GameState>& boards) const;

    Simulation simulation_;
    const GeneratorMap& generators_;
    DistributionPenalty distributionPenalty_;
    bool simpleMode_, isBotMode_ = false;
    engine::Random& random_;
    std::stop_token stop_;
    Stopwatch watch_;
    std::vector<StateWithValue> moves_;
    int considered_ = 0;
};

}
