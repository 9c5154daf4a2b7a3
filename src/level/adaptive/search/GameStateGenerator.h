// Refills a simulated board in ever new ways, as its generators would. Where each new block comes to rest depends on the
// board alone, so that is found out once.
#pragma once

#include "level/adaptive/search/ColourBalance.h"
#include "level/adaptive/search/GenerationQueues.h"
#include "level/adaptive/search/SimpleGenerator.h"
#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

class GameStateGenerator {
public:
    GameStateGenerator(Simulation& simulation, const GeneratorMap& generators, const GameState& source);

    using Drops = std::vector<SimpleGenerator::Drop>; // in the order in which they enter
    void generateGameState(GameState& board, Drops& drops, engine::Random& random) const;
    GenerationQueues queues(const Drops& drops) const;
    static ColourBalance::Colours colours(const Drops& drops);
    const ColourBalance::Colours& expectedColours() const { return expected_; }
    bool isEmpty() const { return entries_.empty(); } // nothing enters

private:
    struct Entry {
        uint8_t from, to; // the generator's cell, and where its block comes to rest
    };
    const GeneratorMap& generators_;
    GameState settled_; // all that was there before has fallen
    std::vector<Entry> entries_;
    ColourBalance::Colours expected_{};
};

}
