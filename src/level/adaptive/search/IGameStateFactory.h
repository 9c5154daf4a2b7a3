// Makes the simulated board of the real one. Main thread.
#pragma once

#include "level/adaptive/simulation/GameState.h"
#include "level/adaptive/simulation/LevelTables.h"

namespace game {

// What a search gets: it may keep and read it on any thread.
struct Snapshot {
    simulation::GameState board;
    std::shared_ptr<const simulation::LevelTables> level;
};

class IGameStateFactory {
public:
    virtual ~IGameStateFactory() = default;

    // The played sector as it stands now, with the progress of the goals and the band that is wanted for each. None when
    // there is no board, or no goal that a search could serve.
    virtual std::optional<Snapshot> createGameState() = 0;
};

}
