// A level's board on which a search plays ahead: a plain value of about a kilobyte. The rules that change it are in
// Simulation; what all boards of a level share is in LevelTables.
//
// Conventions, some of them opposite to those of the real board:
// - Tables are read [row][column], 9 rows of 12 columns; a smaller level leaves the rest holes.
// - Row 0 is the edge at which ducks leave, row 8 the edge from which new blocks come: blocks fall towards row 0.
//   "Up" in directionUp and in a cell's walls is the step to the lower row number, that is the way blocks fall.
// - The chains of feeding cells start at their lowest cell, the one that is filled first.
// - A wall is noted on both cells that it parts.
#pragma once

#include "level/adaptive/simulation/CellSet.h"
#include "level/adaptive/simulation/CellTable.h"
#include "level/adaptive/simulation/ConditionValues.h"

namespace game::simulation {

// A swap of two cells.
struct Move {
    int r1 = 0, c1 = 0, r2 = 0, c2 = 0;

    std::string toString() const;
    friend bool operator==(const Move&, const Move&) = default;
};

struct GameState {
    float inGameDuration = 0; // the share of the player's moves or time already used

    ConditionValues winConditionProgresses;                                       // 1: done
    ConditionValues winConditionMinTargteProgress, winConditionMaxTargteProgress; // the band for each
    float progressMultiplier = 1;

    // Codes.h says what they hold. movesToAction: the hits that a block still takes, or the moves of a timer bomb.
    CellTable<uint8_t> blockType, movesToAction;
    CellTable<uint16_t> cellDecorator;
    CellTable<int> blockDecorator;

    uint8_t moveI1 = noMove, moveJ1 = noMove, moveI2 = noMove, moveJ2 = noMove; // the move that led here
    float lastMoveBonus = 0;
    std::optional<float> estimate; // see Simulation::getTotalEstimate
    bool lastBlowPlagueDamaged = false;
    CellSet landed;          // what fell last; there a match of several leaves its bonus
    bool isLeftNext = false; // the next block that slides comes from the left: the sides take turns
    int currentScore = 0;

    // A board to play on from here: without the last move and what belongs to it.
    GameState clone() const;

    void swapElements(int i, int j, int ni, int nj); // the blocks with all that is on them
    void storeLastMove(int i1, int j1, int i2, int j2);
    Move getLastMove() const { return {moveI1, moveJ1, moveI2, moveJ2}; }

    bool haveBlock(int type) const;

    // The same blocks, meaningful decorators and counters, and nearly the same progress.
    friend bool operator==(const GameState& a, const GameState& b);
};

struct StateWithValue {
    GameState s;
    float value = 0;
};

// Orders from the largest value to the smallest.
struct StateWithValueComparer {
    bool operator()(const StateWithValue& a, const StateWithValue& b) const;
};

// Whether the real board after a move is what the simulation had foreseen. Boards with tornados, which jump at random,
// always pass.
bool verifyStateModifications(const GameState& currentState, const GameState& previousState);

}
