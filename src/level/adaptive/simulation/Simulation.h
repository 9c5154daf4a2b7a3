// Plays a level on simulated boards: the rules of the game, the player's moves, and what a search wants to know about
// a board. How to read a board, and which way is down, stands in GameState.h.
//
// Each search has a Simulation of its own, which holds the search's weights and working tables. Searches on different
// threads may share the tables of a level. A board belongs to no Simulation, only to its level.
//
// A whole move is: swap (or doComboMove), Blow, Collapse, refill, and again from Blow until nothing changes; then
// processMovingElements.
#pragma once

#include "engine/base/Random.h"
#include "level/adaptive/simulation/CellSet.h"
#include "level/adaptive/simulation/GameState.h"
#include "level/adaptive/simulation/LevelTables.h"
#include "level/adaptive/simulation/Weights.h"

namespace game::simulation {

struct BoardMasks;

class Simulation {
public:
    struct Switches {
        bool useTrvBonuses; // matches of four and more leave bomb blocks; multicolours withstand a hit
        bool disableHoleFlythrough; // blocks don't fall through holes
    };

    Simulation(std::shared_ptr<const LevelTables> level, engine::Random& random,
               Switches switches = {false, false});

    Weights weights;

    const LevelTables& level() const { return *level_; }

    // Rules
    void blow(GameState& board); // resolves once every match that stands on the board; nothing falls
    int damageCell(GameState& board, int i, int j); // one hit; gives the SIDE_DAMAGE of what it sets off
    // Blocks fall until nothing moves. `enter` puts a new one into the free cell of a generator; without it none comes.
    void collapse(GameState& board, const std::function<void(int)>& enter = {});
    // Blow and Collapse in one, until nothing changes: what has landed may match while others still fall.
    void settle(GameState& board);
    void collapseDucks(GameState& board) const;   // ducks that stand at the exit leave
    bool processMovingElements(GameState& board); // once after each move; true: a timer bomb ran out
    void processVortexes(GameState& board);
    void processTornados(GameState& board); // throws when there are more tornados than blocks to sit on
    void processPlague(GameState& board);
    bool processBombs(GameState& board) const;
    void addProgressToConditionType(GameState& board, int conditionType, int delta = 1) const;

    // Would gravity, or a new block, still change the board?
    bool canCollapse(const GameState& board) const;
    bool canGenerate(const GameState& board) const;
    bool canCollapseOrGenerate(const GameState& board) const {
        return canCollapse(board) || canGenerate(board);
    }
    bool canCollapseFrom(const GameState& board, int i, int j) const; // the cell holds a block that can fall
    // An empty cell has no block above it that would have to fall first.
    bool canBeGeneratedOrCollapsedInto(const GameState& board, int i, int j) const;

    // The player's moves
    bool validateMoveCell(const GameState& board, int i, int j) const; // the player can take this block
    bool isMoveCombo(const GameState& board, const Move& move) const;
    bool haveMoves(const GameState& board) const; // walls between cells don't count here
    // The board after each possible swap, before anything falls. With a bonus, lastMoveBonus tells the worth of what
    // the move hit.
    std::vector<GameState> generatePlayerMoves(const GameState& board, bool withBonus);
    void doComboMove(GameState& board, int i, int j, int ni, int nj);
    std::vector<GameState> generateShuffles(const GameState& board);

    // The distance of the goals' progress, with what the board promises, from the middle of the wanted band: the lower
    // the better. The board keeps it until the next Blow or Collapse.
    float getTotalEstimate(GameState& board) const;
    ConditionValues getExpectedProgresses(const GameState& board) const; // with what the board promises them
    float getConditionEstimate(const GameState& board, int conditionIndex) const; // what it promises a goal
    // -1, 0 or 1. Near values count as equal, so it's no order for std::sort.
    int compareByEstimate(GameState& a, GameState& b) const;
    bool isProgressInsideTargets(const GameState& board) const;
    bool isFinal(const GameState& board) const; // all goals are reached

    // The cells
    bool isTargetCell(const GameState& board, int i, int j) const; // a hit there serves a goal
    bool haveTargets(const GameState& board) const;
    bool isHaveEmptyCells(const GameState& board) const;
    bool emptyCellsGreater(const GameState& board, const GameState& b) const; // empty wherever b is
    static void fix(GameState& board); // box layers without a block become a box block
    std::string toString(const GameState& board) const;

private:
    struct Outlook;

    bool isTargetCell(const GameState& board, int cell) const;
    bool decidesTarget(const GameState& board, int cell, int code) const;
    static CellSet bearCells(const GameState& board, int cell);
    void shuffle(std::span<uint8_t> cells);

    // Gravity. A feed says where blocks fall into a cell from: cell numbers, -1 for none.
    struct Feed {
        int8_t straight = -1;
        std::array<int8_t, 3> aside = {-1, -1, -1}; // when nothing comes straight
        int8_t to = -1;                             // where its own block falls
    };
    class Falls;
    void findFeeds();
    int straightSource(intVec2 at) const;
    bool canSlide(intVec2 from, intVec2 to) const;
    int fallingInto(const GameState& board, int cell, CellSet closed = {}) const;
    void releaseDuck(GameState& board, int cell) const;

    // Hits
    int damage(GameState& board, int cell);
    int damageBlock(GameState& board, int cell);
    int damageColor(GameState& board, int cell) const;
    void fireBombs(GameState& board, int a, int b);
    void damageBoss(GameState& board, int cell);
    void damageIceBucket(GameState& board, int cell) const;
    void freeze(GameState& board) const; // a free block
    void damageGround(GameState& board, int cell) const;
    bool spreadsCarpet(const GameState& board, int cell) const;
    void tryPlaceCarpet(GameState& board, int cell) const;

    // All that a match or combo sets off goes through the damage queue.
    void queueDamage(int cell);
    void damageNeighbours(GameState& board, int cell, int firstBlockType);
    void processDamagingQueue(GameState& board);
    void applyHDamage(int r);
    void applyVDamage(int c);
    void applyManhattanDamage(int cell, int v1, int v2);
    void applyTargetDamage(const GameState& board);
    void applyLeastAmountDamage(const GameState& board);

    // Matches
    void blow(GameState& board, const BoardMasks& masks, CellSet resting);
    void processComponent(GameState& board, CellSet component);
    int bonusFor(CellSet component) const;
    int bonusForCrossing(CellSet component) const;
    void processMultiCellBlocks(GameState& board, CellSet candidates) const;
    void processAutoCollectingBlocks(GameState& board, CellSet candidates) const;
    void processBearCells(GameState& board) const;
    void leadCables(GameState& board) const;

    // Estimates
    Outlook outlook(const GameState& board) const;
    float conditionEstimate(const GameState& board, int conditionIndex, const Outlook& outlook) const;
    float iceEstimate(const GameState& board, int level, CellSet possible) const;
    float duckEstimate(const GameState& board, int duck, CellSet possible) const;
    void initBonusComputation(GameState& board);
    void addTargetBonus(int cell);
    void computeBonus(GameState& board) const;

    std::shared_ptr<const LevelTables> level_;
    engine::Random& random_;
    Switches switches_;

    CellSet cells_, tops_, exits_; // all that are no holes; the last of each column; where ducks leave
    CellSet entrances_;            // of teleports
    std::array<Feed, numCells> feeds_;
    std::vector<uint8_t> fallOrder_; // the cells as gravity visits them, each chain from its lowest cell

    // The work of one Blow or doComboMove
    CellSet damagedCells_, damagedBosses_;
    CellSet slowCells_;               // their blocks fly to a goal, or gather into a bonus
    mutable bool servesGoal_ = false; // the last hit did
    CellSet uncounted_;               // match together with dirt, which doesn't count for the goals
    CellSet carpeted_;                // get a carpet when they are hit
    bool laysCarpet_ = false;         // on what is queued now
    std::array<uint8_t, numCells> damageQueue_;
    int damageQueueTail_ = 0;
    std::array<float, numCells> bonusForDamage_;
};

}
