// Makes up levels, and boards for them, full of obstacles.
#pragma once

#include "engine/base/Random.h"
#include "level/adaptive/simulation/GameState.h"
#include "level/adaptive/simulation/LevelTables.h"

namespace game::simulation {

class Inventor {
public:
    explicit Inventor(uint64_t seed) : random_(seed) {}

    std::shared_ptr<LevelTables> level();
    GameState board(const LevelTables& level);
    bool chance(int percent) { return random_.range(0, 100) < percent; }

private:
    int pick(std::initializer_list<int> values) {
        return values.begin()[random_.range(0, static_cast<int>(values.size()))];
    }
    void addBigBlock(GameState& board, int i, int j);

    engine::Random random_;
};

}
