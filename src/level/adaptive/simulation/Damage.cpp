/*
 * Works out what hits do to the board: to the covers of a block, the block itself, the ice on the
 * ground and the carpet. queueDamage puts a cell in the queue at most once, and
 * processDamagingQueue hits the queued cells in turn. Each hit goes through damage to the topmost
 * cover, or past it to damageBlock, and returns sideDamage bits, which the apply methods turn into
 * more queued cells until the queue runs dry. damagedCells_ holds what was queued or is spent for
 * this pass, so it and the queue must start a pass empty together.
 */
#include "engine/base/Log.h"
#include "level/adaptive/simulation/Simulation.h"

namespace game::simulation {

namespace {

// How the last hit leaves the cell. With Stays the block can be hit again without end, as the
// apple basket is; Destroyed clears the decorators along with the block.
enum Rest : uint8_t { Stays, Empty /* what was on the block stays */, Destroyed };

// What a hit does to a block that isn't a colour. Some take several, see hitCountingType.
struct Hit {
    uint8_t condition = 0;   // the goal that it serves, 0 for none
    bool eachCounts = false; // for the goal, not only the last one
    Rest rest = Stays;
    // The hit goes on to the ice under the block.
    bool reachesGround = false;
};

// Indexed by the block's number. A block without an entry keeps the default and ignores hits,
// unless damageBlock deals with it before it looks here, as with colours, bosses and the larger
// boxes.
constexpr auto hits = [] {
    std::array<Hit, 256> hits{};
    hits[noBlock] = {.reachesGround = true};
    hits[barrel] = {.condition = barrelCondition, .rest = Destroyed};
    hits[pearl] = {.condition = pearlCondition, .rest = Destroyed};
    hits[box1Block] = {.condition = boxMinCondition, .rest = Empty};
    hits[fireflyJarBlock] = {.condition = fireflyCondition, .eachCounts = true, .rest = Destroyed};
    hits[emeraldBlock] = {.condition = emeraldCondition, .rest = Destroyed};
    hits[earthBlock] = hits[conductBlock] = {.rest = Empty};
    // Not a hit counting type and never removed, so each hit on it counts for the goal.
    hits[appleBasketBlock] = {.condition = appleCondition};
    hits[statueBlock] = {.condition = statueCondition, .rest = Empty};
    hits[surpriseBlock] = {.condition = surpriseCondition, .rest = Destroyed};
    hits[towelRollBlock] = {.rest = Destroyed};
    hits[rockBlock] = {.condition = rockCondition, .rest = Destroyed};
    for (int block = crabBlockMin; block <= crabBlockMax; ++block)
        hits[block] = {.condition = crabCondition, .rest = Destroyed};
    // The first lantern is left out: until it has a colour, a hit does nothing to it.
    for (int block = lanternBlockMin + 1; block <= lanternBlockMax; ++block)
        hits[block] = {.condition = lanternCondition, .rest = Destroyed};
    for (int k = 0; k <= shieldMax - shieldMin; ++k)
        hits[shieldMin + k] = {.condition = uint8_t(shieldMinCondition + k), .rest = Destroyed};
    for (int k = 0; k <= bomb4Block - bomb1Block; ++k)
        hits[bomb1Block + k] = {
            .condition = uint8_t(bomb1Condition + k), .rest = Destroyed, .reachesGround = true};
    return hits;
}();

}

// For coordinates that may lie off the board, where a hit gives 0. The bits returned are not acted
// on here; only processDamagingQueue spreads them.
int Simulation::damageCell(GameState& board, int i, int j) {
    if (onBoard(i, j)) return damage(board, i * numCols + j);
    engine::Log::info("Botva in damaging");
    return 0;
}

// What covers a block takes the hit; the order says which cover does.
int Simulation::damage(GameState& board, int cell) {
    int& decorator = board.blockDecorator.cells[cell];
    // The bonus and the carpet come before the hit because both depend on what stands here now. A
    // box layer, for instance, keeps the carpet off even if this very hit removes it.
    board.lastMoveBonus += 10 * weights.ofSpecial(board.blockType.cells[cell]);
    if (carpeted_.has(cell)) tryPlaceCarpet(board, cell);
    if (!decorator) return damageBlock(board, cell);

    // Each layer serves a goal of its own, chosen by how many there were before the hit. With
    // decorator 24 there are 3 layers: the goal is 80 - 1 + 3 = 82, and 16 is left, which is 2
    // layers. Chains below work the same way.
    if (int layers = (decorator & boxDecorator) >> boxBase) {
        addProgressToConditionType(board, boxMinCondition - 1 + layers);
        decorator -= boxDamage;
    } else if (decorator & plagueDecorator) {
        addProgressToConditionType(board, plagueCondition);
        decorator -= plagueDamage;
        board.lastBlowPlagueDamaged = true;
    } else if (decorator & iceBlockDecorator) {
        // Unlike a box, ice counts for its goal only when the last layer goes; so does ivy.
        decorator -= 1 << iceBlockDecoratorBase;
        if (!(decorator & iceBlockDecorator)) addProgressToConditionType(board, iceBlockCondition);
    } else if (decorator & seahorseDecorator) {
        decorator -= seahorseDamage;
    } else if (decorator & dirtyDecorator && !uncounted_.has(cell)) {
        decorator -= dirtyDecorator;
    } else if (decorator & webDecorator) {
        decorator -= webDamage;
    } else if (decorator & earthDecorator) { // the last hit goes through
        if (--board.movesToAction.cells[cell]) return 0;
        decorator -= earthDamage;
        return damageBlock(board, cell);
    } else if (int layers = (decorator & chainDecorator) >> chainBase) {
        addProgressToConditionType(board, chainMinCondition - 1 + layers);
        decorator -= chainDamage;
    } else if (decorator & ivyDecorator) {
        decorator -= ivyDamage;
        if (!(decorator & ivyDecorator)) addProgressToConditionType(board, ivyCondition);
    } else {
        // Marks, timer bombs and bonuses are no shield: with only these left, the hit reaches the
        // block.
        return damageBlock(board, cell);
    }
    return 0;
}

int Simulation::damageBlock(GameState& board, int cell) {
    uint8_t& block = board.blockType.cells[cell];
    uint8_t& left = board.movesToAction.cells[cell];
    if (isColor(block) || block == multicolorBlock) return damageColor(board, cell);
    if (block == bossBlock || block == bossBlockMain) {
        damageBoss(board, cell);
        return 0;
    }
    if (block == damageableIceGeneratorBlock) {
        damageIceBucket(board, cell);
        return 0;
    }
    if (block == hedgehogFishBlock) { // it goes when all its cells are spent
        if (left) --left;
        return 0;
    }
    // A larger box turns into the next smaller one and counts for nothing. A box5Block thus takes
    // five hits, and only the fifth, on box1Block, serves the goal.
    if (block >= box2Block && block <= box5Block) {
        --block;
        return 0;
    }

    Hit hit = hits[block];
    // Found before the block is cleared, since `block` refers to the board. The shift picks the
    // bomb's bit: for bomb3Block it is 32 << 2 = 128, sideDamageBomb3.
    int released = isBombBlock(block)        ? sideDamageBomb1 << (block - bomb1Block)
                   : block == towelRollBlock ? sideDamageHorizontal | sideDamageVertical
                                             : 0;
    // A counter at 0 is not lowered, so such a block never goes and the byte doesn't wrap round to
    // 255. Blocks that don't count hits go at the first.
    bool isLast = !hitCountingType[block] || (left && --left == 0);
    if (hit.condition && (isLast || hit.eachCounts)) addProgressToConditionType(board, hit.condition);
    if (!isLast) return 0;
    if (hit.rest != Stays) block = noBlock;
    if (hit.rest == Destroyed) board.blockDecorator.cells[cell] = 0;
    if (hit.reachesGround) damageGround(board, cell);
    return released;
}

// Takes one layer of ice. The goal is chosen by the level at the start, which stays in
// iceBeginDecorator, and is served when the last layer melts: ice that began at level 3 counts
// once, for 8 - 1 + 3 = 10. Ice without a starting level would count for goal 7, a colour.
void Simulation::damageGround(GameState& board, int cell) const {
    uint16_t& ground = board.cellDecorator.cells[cell];
    if (!(ground & iceCurrentDecorator)) return;
    ground -= currentIceDamage;
    if (ground & iceCurrentDecorator) return;
    int level = (ground & iceBeginDecorator) >> iceBeginBase;
    addProgressToConditionType(board, iceConditionBase - 1 + level);
    board.currentScore += scoreForIce;
}

int Simulation::damageColor(GameState& board, int cell) const {
    int block = board.blockType.cells[cell], decorator = board.blockDecorator.cells[cell];
    if (block == multicolorBlock && switches_.useTrvBonuses) return 0;

    int released = 0;
    // A mark counts whatever else the block carries, on top of the goals below.
    if (int mark = (decorator & markDecorator) >> markDecoratorBase) {
        addProgressToConditionType(board, markConditionMin - 1 + mark);
        board.currentScore += scoreForMark;
    }
    if (block == multicolorBlock) {
        released |= sideDamageLeastAmount;
    } else if (decorator & bombDecorator) {
        // A timer bomb serves the bomb goal of its colour instead of the colour itself, and a
        // block with a bonus serves neither.
        addProgressToConditionType(board, bombMinCondition + block - coloredMin);
    } else if (!(decorator & secondLevelDecorators) && !uncounted_.has(cell)) {
        addProgressToConditionType(board, block);
        board.currentScore += scoreForColor;
    }
    if (decorator & bomb2Decorator) released |= sideDamageAround;
    if (decorator & helperDecorator) released |= sideDamageTarget;
    // Paid for each bonus set off: a block with both decorators releases two bits and scores 600.
    board.currentScore += scoreForBonus * std::popcount(static_cast<unsigned>(released));
    board.blockType.cells[cell] = noBlock;
    board.blockDecorator.cells[cell] = 0;
    board.movesToAction.cells[cell] = 0;

    damageGround(board, cell);
    return released;
}

// All four cells of a boss count its hits, and it takes one in a pass.
void Simulation::damageBoss(GameState& board, int cell) {
    constexpr int down[] = {1, 1, 0}, right[] = {1, 0, 1}; // from the main cell to the others
    int i = cell / numCols, j = cell % numCols, mainI = i, mainJ = j;
    // A main cell one step up, left or both covers this cell, and bosses don't overlap, so at most
    // one of the three places matches.
    if (board.blockType.cells[cell] == bossBlock)
        for (int k = 0; k < 3; ++k)
            if (onBoard(i - down[k], j - right[k]) &&
                board.blockType[i - down[k]][j - right[k]] == bossBlockMain)
                mainI = i - down[k], mainJ = j - right[k];

    int main = mainI * numCols + mainJ;
    // Several cells of one boss may already be in the queue, where damagedCells_ can't stop them;
    // this set does. Marking the four cells below keeps the rest from being queued.
    if (damagedBosses_.has(main)) return;
    damagedBosses_.add(main);
    damagedCells_.add(main);
    // Only the counters go down here; the blocks stay on the board.
    --board.movesToAction.cells[main];
    for (int k = 0; k < 3; ++k) {
        int partI = mainI + down[k], partJ = mainJ + right[k];
        if (!onBoard(partI, partJ)) continue;
        --board.movesToAction[partI][partJ];
        damagedCells_.add(partI * numCols + partJ);
    }
}

// Its four cells count together, and each hit throws an ice cube. Of buckets side by side each has an even number of cells.
void Simulation::damageIceBucket(GameState& board, int cell) const {
    int i = cell / numCols, j = cell % numCols, above = 0, before = 0;
    auto isBucket = [&](int row, int column) {
        return onBoard(row, column) && board.blockType[row][column] == damageableIceGeneratorBlock;
    };
    while (isBucket(i - above - 1, j)) ++above;
    while (isBucket(i, j - before - 1)) ++before;
    // 0 and 1 both end at 0. The result is written to all four cells so that they keep agreeing,
    // whichever is hit next.
    int left = std::max(0, board.movesToAction.cells[cell] - 1);
    // An odd number of buckets above means the lower half of this one, and columns work likewise.
    // With buckets in rows 2 to 5 and a hit on row 5, above is 3, so the rows are 4 and 5.
    for (int row : {i - above % 2, i - above % 2 + 1})
        for (int column : {j - before % 2, j - before % 2 + 1}) {
            if (!isBucket(row, column)) continue;
            board.movesToAction[row][column] = uint8_t(left);
            if (!left) board.blockType[row][column] = noBlock;
        }
    if (!left) addProgressToConditionType(board, iceBucketCondition);
    freeze(board);
}

// Puts one layer of ice on the first bare colour block, row by row. Cells queued or spent in this
// pass are passed over, and if no block fits, nothing happens.
void Simulation::freeze(GameState& board) const {
    for (int cell : cells_ - damagedCells_) {
        if (!isColor(board.blockType.cells[cell]) || board.blockDecorator.cells[cell]) continue;
        board.blockDecorator.cells[cell] = 1 << iceBlockDecoratorBase;
        return;
    }
}

// What stands on a cell can keep its carpet from spreading, and others from coming here.
static bool isCarpetBlocked(const GameState& board, int cell) {
    // Any box, plague or earth is too thick, but chains and ice only from two layers: the doubled
    // values are the upper bits of their fields, set for 2 and 3. One chain layer and one ice
    // layer together block as well.
    constexpr int thick =
        boxDecorator | plagueDecorator | earthDecorator | 2 * chainDamage | 2 << iceBlockDecoratorBase;
    int block = board.blockType.cells[cell], decorator = board.blockDecorator.cells[cell];
    bool isFrozenChain = decorator & chainDecorator && decorator & iceBlockDecorator;
    // The blocks that can't fall are already ruled out by the first test, so the count of hits
    // matters only for a towel roll.
    return (block && !movableType[block]) || decorator & thick || isFrozenChain ||
           (hitCountingType[block] && board.movesToAction.cells[cell] > 1);
}

bool Simulation::spreadsCarpet(const GameState& board, int cell) const {
    return level_->haveCarpetCondition && board.cellDecorator.cells[cell] & carpetDecorator &&
           !isCarpetBlocked(board, cell);
}

// Counts each cell once, as a cell that has its carpet is left at once.
void Simulation::tryPlaceCarpet(GameState& board, int cell) const {
    uint16_t& ground = board.cellDecorator.cells[cell];
    if (!cells_.has(cell) || ground & carpetDecorator || isCarpetBlocked(board, cell)) return;
    ground |= carpetDecorator;
    addProgressToConditionType(board, carpetCondition);
}

// The cell is marked when queued, not when hit, so that overlapping blasts don't hit it twice and
// the queue holds no more than one entry per cell. A cell queued earlier gets no carpet from a
// later blast.
void Simulation::queueDamage(int cell) {
    if (damagedCells_.has(cell)) return;
    damagedCells_.add(cell);
    if (laysCarpet_) carpeted_.add(cell);
    damageQueue_[damageQueueTail_++] = cell;
}

// Some blocks feel what bursts beside them: anything, or only their own colour. A lantern takes the first one that comes.
void Simulation::damageNeighbours(GameState& board, int cell, int firstBlockType) {
    constexpr int deaf = chainDecorator | iceBlockDecorator | ivyDecorator; // they shield what is beside them
    // Looks at the cover as it is at the time of the call, so a call after the hit may see a cover
    // already gone.
    if (board.blockDecorator.cells[cell] & deaf) return;
    for (int next : neighbours.cells[cell]) {
        if (damagedCells_.has(next)) continue;
        uint8_t& block = board.blockType.cells[next];
        bool isThinRock = block == rockBlock && board.movesToAction.cells[next] == 1;
        // Colour 3, for example, is felt by shield 70 + 3 - 1 = 72 and by lantern 115.
        bool isOwnColor = isColor(firstBlockType) && (block == shieldMin + firstBlockType - coloredMin ||
                                                      block == lanternOfColor[firstBlockType]);
        if (neighbourDamagableType[block] || isThinRock || isOwnColor ||
            board.blockDecorator.cells[next] & neighbourDamagableDecorators) {
            queueDamage(next);
        } else if (block == lanternBlockMin && isColor(firstBlockType)) {
            block = lanternOfColor[firstBlockType];
            // Marked without being queued: it only takes its colour now, and another burst beside
            // it in this pass must not destroy it.
            damagedCells_.add(next);
        }
    }
}

// What goes off on a carpet takes it along, and so does a towel.
void Simulation::processDamagingQueue(GameState& board) {
    for (int k = 0; k < damageQueueTail_; ++k) { // the queue grows meanwhile
        int cell = damageQueue_[k], released = damage(board, cell);
        // Read and cleared after each hit, so that the flag speaks for this cell alone.
        if (std::exchange(servesGoal_, false)) slowCells_.add(cell);
        if (!released) continue;
        // Among all that a hit can release, only a towel has the row bit.
        bool isTowel = released & sideDamageHorizontal;
        if (isTowel) tryPlaceCarpet(board, cell);
        // Must be set before the calls below, since queueDamage reads it for each cell they add.
        // The hit is already done, so a block that burst no longer blocks the carpet.
        laysCarpet_ = isTowel || spreadsCarpet(board, cell);
        if (released & sideDamageHorizontal) applyHDamage(cell / numCols);
        if (released & sideDamageVertical) applyVDamage(cell % numCols);
        if (released & sideDamageAround) applyManhattanDamage(cell, 1, 2);
        if (released & sideDamageTarget) applyTargetDamage(board);
        if (released & sideDamageLeastAmount) applyLeastAmountDamage(board);
        if (released & sideDamageBomb1) applyManhattanDamage(cell, 1, 1);
        if (released & sideDamageBomb2) applyManhattanDamage(cell, 2, 3);
        if (released & sideDamageBomb3) applyManhattanDamage(cell, 3, 4);
        if (released & sideDamageBomb4) applyManhattanDamage(cell, 4, 5);
    }
    // Otherwise cells queued later by damageNeighbours would get a carpet too.
    laysCarpet_ = false;
}

void Simulation::applyHDamage(int r) {
    for (int j = 0; j < numCols; ++j) queueDamage(r * numCols + j);
}

void Simulation::applyVDamage(int c) {
    for (int i = 0; i < numRows; ++i) queueDamage(i * numCols + c);
}

// The cells at most v1 rows and columns away, and at most v2 steps.
void Simulation::applyManhattanDamage(int cell, int v1, int v2) {
    // The second limit trims the corners of the square: 1, 1 gives a cross of 5 cells, 1, 2 the
    // full square of 9, and 2, 3 a square of 25 without its corners, 21. The middle cell is
    // already marked and isn't queued again.
    int i = cell / numCols, j = cell % numCols;
    for (int ni = i - v1; ni <= i + v1; ++ni)
        for (int nj = j - v1; nj <= j + v1; ++nj)
            if (onBoard(ni, nj) && std::abs(ni - i) + std::abs(nj - j) <= v2) queueDamage(ni * numCols + nj);
}

// Cells already waiting in the queue are left out, so two bonuses in one pass don't spend
// themselves on the same cell. Without a candidate no random number is drawn.
void Simulation::applyTargetDamage(const GameState& board) {
    CellSet targets;
    for (int cell : CellSet::all() - damagedCells_)
        if (isTargetCell(board, cell)) targets.add(cell);
    if (targets) queueDamage(targets.at(random_.range(0, targets.size())));
}

// Counts the blocks still on the board, including those queued but not yet hit, which queueDamage
// then drops. Blocks under covers that prevent a match are neither counted nor hit.
void Simulation::applyLeastAmountDamage(const GameState& board) {
    std::array<CellSet, coloredMax + 1> colors;
    for (int cell : CellSet::all())
        if (isColor(board.blockType.cells[cell]) &&
            !(board.blockDecorator.cells[cell] & unmatchableDecorators))
            colors[board.blockType.cells[cell]].add(cell);
    CellSet rarest;
    // Colours not on the board are skipped, or an empty set would win. In a tie the lower number
    // stays: with 5 blocks of colour 1 and 3 each of colours 2 and 4, colour 2 goes.
    for (CellSet color : colors)
        if (color && (!rarest || color.size() < rarest.size())) rarest = color;
    for (int cell : rarest) queueDamage(cell);
}

}
