#include "engine/base/Log.h"
#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

namespace {

enum Rest : uint8_t { Stays, Empty /* what was on the block stays */, Destroyed };

// What a hit does to a block that isn't a colour.
struct Hit {
    bool counts = false;   // movesToAction says how many hits it takes
    uint8_t condition = 0; // the goal that it serves, 0 for none
    uint8_t amount = 1;
    Rest rest = Stays;
    bool laysCarpet = false;
};

constexpr auto hits = [] {
    std::array<Hit, 256> hits{};
    hits[BARREL] = {.counts = true, .condition = BARREL_CONDITION, .rest = Destroyed};
    hits[PEARL] = {.counts = true, .condition = PEARL_CONDITION, .rest = Destroyed, .laysCarpet = true};
    hits[BOX1_BLOCK] = {.condition = BOX_MIN_CONDITION, .rest = Empty, .laysCarpet = true};
    hits[FIREFLY_JAR_BLOCK] = {.condition = FIREFLY_CONDITION};
    hits[EARTH_BLOCK] = hits[CONDUCT_BLOCK] = {.counts = true, .rest = Empty};
    hits[APPLE_BASKET_BLOCK] = {.condition = APPLE_CONDITION};
    hits[STATUE_BLOCK] = {.counts = true, .condition = STATUE_CONDITION, .rest = Empty};
    hits[TOWEL_ROLL_BLOCK] = {.counts = true, .condition = CARPET_CONDITION, .amount = 10, .rest = Destroyed};
    hits[ROCK_BLOCK] = {.counts = true, .rest = Destroyed};
    for (int block = CRAB_BLOCK_MIN; block <= CRAB_BLOCK_MAX; ++block)
        hits[block] = {.condition = CRAB_CONDITION, .rest = Destroyed};
    for (int block = LANTERN_BLOCK_MIN; block <= LANTERN_BLOCK_MAX; ++block)
        hits[block] = {.condition = LANTERN_CONDITION};
    for (int k = 0; k <= SHIELD_MAX - SHIELD_MIN; ++k)
        hits[SHIELD_MIN + k] = {
            .counts = true, .condition = uint8_t(SHIELD_MIN_CONDITION + k), .rest = Destroyed};
    for (int k = 0; k <= BOMB4_BLOCK - BOMB1_BLOCK; ++k)
        hits[BOMB1_BLOCK + k] = {
            .condition = uint8_t(BOMB1_CONDITION + k), .rest = Destroyed, .laysCarpet = true};
    return hits;
}();

}

int Simulation::DamageCell(GameState& board, int i, int j) {
    if (onBoard(i, j)) return damage(board, i * NUM_COLS + j);
    engine::Log::info("Botva in damaging");
    return 0;
}

// What covers a block takes the hit; the order says which cover does.
int Simulation::damage(GameState& board, int cell) {
    int& decorator = board.blockDecorator.cells[cell];
    board.lastMoveBonus += 10 * weights.ofSpecial(board.blockType.cells[cell]);
    if (!decorator) return damageBlock(board, cell);

    if (int layers = (decorator & BOX_DECORATOR) >> BOX_BASE) {
        AddProgressToConditionType(board, BOX_MIN_CONDITION - 1 + layers);
        decorator -= BOX_DAMAGE;
    } else if (decorator & PLAGUE_DECORATOR) {
        AddProgressToConditionType(board, PLAGUE_CONDITION);
        decorator -= PLAGUE_DAMAGE;
        board.lastBlowPlagueDamaged = true;
    } else if (decorator & ICE_BLOCK_DECORATOR) {
        AddProgressToConditionType(board, ICE_BLOCK_CONDITION);
        decorator -= 1 << ICE_BLOCK_DECORATOR_BASE;
    } else if (decorator & SEAHORSE_DECORATOR) {
        decorator -= SEAHORSE_DAMAGE;
    } else if (decorator & JELLY_DECORATOR && !hasMark(decorator)) { // a web is the lowest bit of jelly
        decorator -= JELLY_DAMAGE;
    } else if (decorator & EARTH_DECORATOR) {
        if (--board.movesToAction.cells[cell] == 0) decorator -= EARTH_DAMAGE;
    } else if (int layers = (decorator & CHAIN_DECORATOR) >> CHAIN_BASE) {
        AddProgressToConditionType(board, CHAIN_MIN_CONDITION - 1 + layers);
        decorator -= CHAIN_DAMAGE;
    } else if (decorator & IVY_DECORATOR) {
        decorator -= IVY_DAMAGE;
        if (!(decorator & IVY_DECORATOR)) AddProgressToConditionType(board, IVY_CONDITION);
    } else {
        return damageBlock(board, cell);
    }
    return 0;
}

// Marks and jelly share their bits. They are a mark where the level has a goal for that mark.
bool Simulation::hasMark(int decorator) const {
    int mark = (decorator & MARK_DECORATOR) >> MARK_DECORATOR_BASE;
    return !(decorator & WEB_DECORATOR) && markGoals_[mark];
}

int Simulation::damageBlock(GameState& board, int cell) {
    uint8_t& block = board.blockType.cells[cell];
    uint8_t& left = board.movesToAction.cells[cell];
    if (isColor(block) || block == MULTICOLOR_BLOCK) return damageColor(board, cell);
    if (block == BOSS_BLOCK || block == BOSS_BLOCK_MAIN) {
        damageBoss(board, cell);
        return 0;
    }
    if (block == HEDGEHOG_FISH_BLOCK) { // it goes when all its cells are spent
        if (left) --left;
        return 0;
    }
    if (block >= BOX2_BLOCK && block <= BOX5_BLOCK) {
        --block;
        return 0;
    }

    Hit hit = hits[block];
    int released = isBombBlock(block) ? SIDE_DAMAGE_BOMB1 << (block - BOMB1_BLOCK) : 0;
    if (hit.counts && --left) return 0;
    if (hit.condition) AddProgressToConditionType(board, hit.condition, hit.amount);
    if (hit.rest != Stays) block = NO_BLOCK;
    if (hit.rest == Destroyed) board.blockDecorator.cells[cell] = 0;
    if (hit.laysCarpet) TryPlaceCarpet(board, cell);
    return released;
}

int Simulation::damageColor(GameState& board, int cell) const {
    int block = board.blockType.cells[cell], decorator = board.blockDecorator.cells[cell];
    if (block == MULTICOLOR_BLOCK && switches_.USE_TRV_BONUSES) return 0;

    int released = 0;
    if (int mark = (decorator & MARK_DECORATOR) >> MARK_DECORATOR_BASE) {
        AddProgressToConditionType(board, MARK_CONDITION_MIN - 1 + mark);
        board.currentScore += SCORE_FOR_MARK;
    }
    if (block == MULTICOLOR_BLOCK) {
        released |= SIDE_DAMAGE_LEAST_AMOUNT;
    } else if (!(decorator & SECOND_LEVEL_DECORATORS)) {
        AddProgressToConditionType(board, block);
        board.currentScore += SCORE_FOR_COLOR;
    } else if (decorator & BOMB_DECORATOR) {
        AddProgressToConditionType(board, BOMB_MIN_CONDITION + block - COLORED_MIN);
    }
    if (decorator & BOMB2_DECORATOR) released |= SIDE_DAMAGE_AROUND;
    if (decorator & HELPER_DECORATOR) released |= SIDE_DAMAGE_TARGET;
    board.currentScore += SCORE_FOR_BONUS * std::popcount(static_cast<unsigned>(released));
    board.blockType.cells[cell] = NO_BLOCK;
    board.blockDecorator.cells[cell] = 0;
    board.movesToAction.cells[cell] = 0;

    uint16_t& ground = board.cellDecorator.cells[cell];
    if (ground & ICE_CURRENT_DECORATOR) {
        ground -= CURRENT_ICE_DAMAGE;
        if (!(ground & ICE_CURRENT_DECORATOR)) {
            int level = (ground & ICE_BEGIN_DECORATOR) >> ICE_BEGIN_BASE;
            AddProgressToConditionType(board, ICE_CONDITION_BASE - 1 + level);
            board.currentScore += SCORE_FOR_ICE;
        }
    }
    TryPlaceCarpet(board, cell);
    return released;
}

// All four cells of a boss count its hits, and it takes one in a pass.
void Simulation::damageBoss(GameState& board, int cell) {
    constexpr int down[] = {1, 1, 0}, right[] = {1, 0, 1}; // from the main cell to the others
    int i = cell / NUM_COLS, j = cell % NUM_COLS, mainI = i, mainJ = j;
    if (board.blockType.cells[cell] == BOSS_BLOCK)
        for (int k = 0; k < 3; ++k)
            if (onBoard(i - down[k], j - right[k]) &&
                board.blockType[i - down[k]][j - right[k]] == BOSS_BLOCK_MAIN)
                mainI = i - down[k], mainJ = j - right[k];

    int main = mainI * NUM_COLS + mainJ;
    if (damagedBosses_.has(main)) return;
    damagedBosses_.add(main);
    damagedCells_.add(main);
    --board.movesToAction.cells[main];
    for (int k = 0; k < 3; ++k) {
        int partI = mainI + down[k], partJ = mainJ + right[k];
        if (!onBoard(partI, partJ)) continue;
        --board.movesToAction[partI][partJ];
        damagedCells_.add(partI * NUM_COLS + partJ);
    }
}

static bool hasCarpetNear(const GameState& board, int cell) {
    auto hasCarpet = [&](int next) { return (board.cellDecorator.cells[next] & CARPET_DECORATOR) != 0; };
    return std::ranges::any_of(neighbours.cells[cell], hasCarpet);
}

void Simulation::TryPlaceCarpet(GameState& board, int cell) const {
    uint16_t& ground = board.cellDecorator.cells[cell];
    if (!level_->haveCarpetCondition || ground || !hasCarpetNear(board, cell)) return;
    ground = CARPET_DECORATOR;
    AddProgressToConditionType(board, CARPET_CONDITION);
}

void Simulation::queueDamage(int cell) {
    if (damagedCells_.has(cell)) return;
    damagedCells_.add(cell);
    damageQueue_[damageQueueTail_++] = cell;
}

void Simulation::DamageNeighbours(const GameState& board, int cell, int firstBlockType) {
    for (int next : neighbours.cells[cell]) {
        if (damagedCells_.has(next)) continue;
        int block = board.blockType.cells[next];
        if (neighbourDamagableType[block] ||
            board.blockDecorator.cells[next] & NEIGHBOUR_DAMAGABLE_DECORATORS)
            queueDamage(next);
        // A covered shield of the matched colour is hit twice, for its cover and for itself.
        if (block >= SHIELD_MIN && block <= SHIELD_MAX &&
            block - SHIELD_MIN + COLORED_MIN == firstBlockType) {
            damagedCells_.add(next);
            damageQueue_[damageQueueTail_++] = next;
        }
    }
}

void Simulation::ProcessDamagingQueue(GameState& board) {
    for (int k = 0; k < damageQueueTail_; ++k) { // the queue grows meanwhile
        int cell = damageQueue_[k], released = damage(board, cell);
        if (released & SIDE_DAMAGE_HORIZONTAL) ApplyHDamage(cell / NUM_COLS);
        if (released & SIDE_DAMAGE_VERTICAL) ApplyVDamage(cell % NUM_COLS);
        if (released & SIDE_DAMAGE_AROUND) ApplyManhattanDamage(cell, 1, 2);
        if (released & SIDE_DAMAGE_TARGET) ApplyTargetDamage(board);
        if (released & SIDE_DAMAGE_LEAST_AMOUNT) ApplyLeastAmountDamage(board);
        if (released & SIDE_DAMAGE_BOMB1) ApplyManhattanDamage(cell, 1, 1);
        if (released & SIDE_DAMAGE_BOMB2) ApplyManhattanDamage(cell, 2, 3);
        if (released & SIDE_DAMAGE_BOMB3) ApplyManhattanDamage(cell, 3, 4);
        if (released & SIDE_DAMAGE_BOMB4) ApplyManhattanDamage(cell, 4, 5);
    }
}

void Simulation::ApplyHDamage(int r) {
    for (int j = 0; j < NUM_COLS; ++j) queueDamage(r * NUM_COLS + j);
}

void Simulation::ApplyVDamage(int c) {
    for (int i = 0; i < NUM_ROWS; ++i) queueDamage(i * NUM_COLS + c);
}

// The cells at most v1 rows and columns away, and at most v2 steps.
void Simulation::ApplyManhattanDamage(int cell, int v1, int v2) {
    int i = cell / NUM_COLS, j = cell % NUM_COLS;
    for (int ni = i - v1; ni <= i + v1; ++ni)
        for (int nj = j - v1; nj <= j + v1; ++nj)
            if (onBoard(ni, nj) && std::abs(ni - i) + std::abs(nj - j) <= v2) queueDamage(ni * NUM_COLS + nj);
}

void Simulation::ApplyTargetDamage(const GameState& board) {
    CellSet targets;
    for (int cell : CellSet::all() - damagedCells_)
        if (isTargetCell(board, cell)) targets.add(cell);
    if (targets) queueDamage(targets.at(random_.range(0, targets.size())));
}

void Simulation::ApplyLeastAmountDamage(const GameState& board) {
    std::array<CellSet, COLORED_MAX + 1> colors;
    for (int cell : CellSet::all())
        if (isColor(board.blockType.cells[cell]) &&
            !(board.blockDecorator.cells[cell] & UNMATCHABLE_DECORATORS))
            colors[board.blockType.cells[cell]].add(cell);
    CellSet rarest;
    for (CellSet color : colors)
        if (color && (!rarest || color.size() < rarest.size())) rarest = color;
    for (int cell : rarest) queueDamage(cell);
}

}
