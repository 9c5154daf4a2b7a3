// The rules of Simulation once more, written cell by cell as one would explain them, without any regard to speed.
// What the real one finds with sets of cells must come out the same.
#pragma once

#include "engine/base/Random.h"
#include "level/adaptive/simulation/GameState.h"
#include "level/adaptive/simulation/LevelTables.h"
#include "level/adaptive/simulation/Weights.h"

namespace game::simulation {

struct PlainRules {
    PlainRules(const LevelTables& level, engine::Random& random, bool bombBonuses, bool flyThroughHoles)
        : level(level), random(random), bombBonuses(bombBonuses), flyThroughHoles(flyThroughHoles) {}

    void blow(GameState& board);
    void collapse(GameState& board);
    bool haveMoves(GameState board);
    std::vector<GameState> generatePlayerMoves(GameState board, bool withBonus);
    float getTotalEstimate(GameState board);

    Weights weights;

    // Its tools
    using Counts = CellTable<int>;

    bool isCell(int i, int j) const { return level.cellType[i][j] != hole; }
    void progress(GameState& board, int condition, int delta = 1);
    bool isTarget(const GameState& board, int i, int j);

    void push(int i, int j, bool withCarpet = false);
    void pushNeighbours(GameState& board, int i, int j, int color);
    int damage(GameState& board, int i, int j);
    bool isCarpetBlocked(const GameState& board, int i, int j);
    bool spreadsCarpet(const GameState& board, int i, int j);
    void pushTarget(const GameState& board, bool spreads);
    void workOffQueue(GameState& board);
    void resolve(GameState& board, const std::vector<intVec2>& component);
    void combo(GameState& board, int i, int j, int ni, int nj);

    bool canFall(const GameState& board, int i, int j);
    bool hasWall(intVec2 at, intVec2 step);
    std::optional<intVec2> above(intVec2 at);  // the next cell against the fall, whose block comes by itself
    std::optional<intVec2> feeder(intVec2 at); // the same, or the entrance of the teleport that ends here
    std::optional<intVec2> below(intVec2 at);
    bool canSlide(intVec2 from, intVec2 to);
    std::optional<intVec2> fallsInto(const GameState& board, intVec2 at); // the cell whose block comes next
    void leave(GameState& board, int i, int j);

    bool matches(const GameState& board, int i, int j, bool mark);
    void markPossibleMatches(GameState& board);
    float duckEstimate(const GameState& board, int duck);
    CellTable<float> bonusForDamage(const GameState& board);

    const LevelTables& level;
    engine::Random& random;
    bool bombBonuses, flyThroughHoles;

    Counts mark, damagedCells, carpeted, uncounted, hitBosses, possibleBlocks, possibleCells;
    std::vector<intVec2> queue;
};

}
