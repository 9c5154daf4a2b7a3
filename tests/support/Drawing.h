// A level where all blocks fall straight down and new ones come from above, and a board on it.
#pragma once

#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

struct Goal {
    int condition, amount;
};

struct Drawing {
    std::shared_ptr<LevelTables> level = std::make_shared<LevelTables>();
    GameState board;

    // Rows from the top, the last one is row 0. A number is a block, "." an empty cell, "#" a hole; all around are holes.
    Drawing(std::vector<Goal> goals, std::string_view rows);

    // Reads the text form of a board, see Simulation::toString. Ice is taken to be whole.
    static Drawing fromText(std::vector<Goal> goals, const std::vector<std::string>& rows);

private:
    void letBlocksIn();
};

// A drawing that can be played.
struct Play : Drawing {
    engine::Random random;
    Simulation simulation;

    Play(std::vector<Goal> goals, std::string_view rows, Simulation::Switches switches = {false, false})
        : Drawing(std::move(goals), rows), simulation(level, random, switches) {}
};

}
