/*
 * Finds the moves open to the player and plays each on its own copy of the board, up to the point
 * where blocks would fall. Swaps come as sets of cells for each direction; combos go through
 * doComboMove, which hands bombs without a multicolour to fireBombs, and plain matches go through
 * blow. Both leave the cells they hit in damagedCells_, which the bonus reads before the next move
 * overwrites it. Shuffled boards are made here too.
 */
#include "level/adaptive/simulation/Simulation.h"
#include "level/adaptive/simulation/Swaps.h"

namespace game::simulation {

// Reads the cell without a bounds check, so the caller must pass one that is on the board.
bool Simulation::validateMoveCell(const GameState& board, int i, int j) const {
    return level_->cellType[i][j] != hole && matchableType[board.blockType[i][j]] &&
           !(board.blockDecorator[i][j] & unswappableDecorators);
}

bool Simulation::isMoveCombo(const GameState& board, const Move& move) const {
    return onBoard(move.r1, move.c1) && onBoard(move.r2, move.c2) &&
           (isSpecial(board.blockType[move.r1][move.c1]) || isSpecial(board.blockType[move.r2][move.c2]));
}

bool Simulation::haveMoves(const GameState& board) const {
    BoardMasks masks(board);
    return haveSwaps(board, masks, (masks.matchable() & cells_) - masks.unswappable);
}

std::vector<GameState> Simulation::generatePlayerMoves(const GameState& board, bool withBonus) {
    BoardMasks masks(board);
    CellSet movers = cells_ - masks.unswappable;
    Swaps combos = comboSwaps(masks, movers & masks.matchable());
    Swaps matches = matchingSwaps(board, masks, movers & masks.movable());

    std::vector<GameState> moves;
    // A combo pair stands in the sets from both of its ends and so gives two boards. They can
    // differ, since fireBombs sets off joined bombs at the cell moved into.
    auto play = [&](const Swaps& swaps, auto act) {
        for (int cell : swaps[0] | swaps[1] | swaps[2] | swaps[3])
            for (int d = 0; d < 4; ++d) {
                int i = cell / numCols, j = cell % numCols, ni = i + di[d], nj = j + dj[d];
                // Bit d of the mask is a wall in direction d: a mask of 4 blocks direction 2
                // alone.
                if (!swaps[d].has(cell) || level_->cellBlockedDirections[i][j] >> d & 1) continue;
                GameState& next = moves.emplace_back(board.clone());
                next.storeLastMove(i, j, ni, nj);
                act(next, i, j, ni, nj);
                if (withBonus) computeBonus(next);
                collapseDucks(next);
            }
    };
    // One board for each cell and direction is the upper limit, as walls can only drop some.
    // Reserving it spares moving finished boards when the vector grows.
    size_t most = 0;
    for (const Swaps& swaps : {combos, matches})
        for (CellSet cells : swaps) most += cells.size();
    moves.reserve(most);
    play(combos, [&](GameState& next, int i, int j, int ni, int nj) {
        // Must come before the combo: it sets lastMoveBonus to 0, and doComboMove adds the worth
        // of multicolours to it.
        if (withBonus) initBonusComputation(next);
        doComboMove(next, i, j, ni, nj);
    });
    play(matches, [&](GameState& next, int i, int j, int ni, int nj) {
        next.swapElements(i, j, ni, nj);
        // Here the swap comes first, so that the table prices the blocks where they stand when the
        // match hits them.
        if (withBonus) initBonusComputation(next);
        BoardMasks after = masks; // much faster than to read them anew
        after.swap(i * numCols + j, ni * numCols + nj);
        blow(next, after, cells_);
    });
    return moves;
}

// What matches goes first. Two bombs join into one that reaches as far as both; the smallest ones throw more rockets.
void Simulation::fireBombs(GameState& board, int a, int b) {
    blow(board);
    // The hits of the match are set aside, so the bombs start with an empty set; they are joined
    // again at the end for the bonus.
    CellSet matched = std::exchange(damagedCells_, {});
    carpeted_ = uncounted_ = {};
    damageQueueTail_ = 0;
    auto strength = [&](int cell) {
        int block = board.blockType.cells[cell];
        return isBombBlock(block) ? block - bomb1Block + 1 : 0;
    };
    // Read after blow, so a bomb that the match has used up counts as 0.
    int first = strength(a), second = strength(b);
    if (first && second) {
        board.blockType.cells[a] = board.blockType.cells[b] = noBlock;
        laysCarpet_ = spreadsCarpet(board, b);
        // Strengths 2 and 3 reach 5, two of strength 4 reach numCols, and any pair with a 1
        // reaches only 1. Of the latter, 1 and 1 add three targeted hits, 1 and 3 add one.
        int radius = std::min(first, second) == 1 ? 1 : first == 4 && second == 4 ? numCols : first + second;
        applyManhattanDamage(b, radius, radius + (radius == numCols ? numCols : 1));
        if (radius == 1)
            for (int rockets = first == second ? 3 : 1; rockets > 0; --rockets) applyTargetDamage(board);
        laysCarpet_ = false;
    } else if (first || second) {
        queueDamage(first ? a : b);
    }
    processDamagingQueue(board);
    leadCables(board);
    damagedCells_ |= matched;
}

void Simulation::doComboMove(GameState& board, int i, int j, int ni, int nj) {
    damagedCells_ = damagedBosses_ = carpeted_ = uncounted_ = CellSet();
    damageQueueTail_ = 0;
    board.swapElements(i, j, ni, nj);
    int a = i * numCols + j, b = ni * numCols + nj;
    // Read after the swap: a now holds the neighbour's block, b the one that was moved.
    int blockA = board.blockType.cells[a], blockB = board.blockType.cells[b];
    bool hasMulticolor = blockA == multicolorBlock || blockB == multicolorBlock;

    if (!hasMulticolor && (isBombBlock(blockA) || isBombBlock(blockB))) return fireBombs(board, a, b);
    if (hasMulticolor) {
        // With a bomb as partner, this is the bomb's block type, so all matchable bombs of that
        // strength are hit.
        int color = blockA == multicolorBlock ? blockB : blockA; // two multicolours hit all
        CellSet hit = CellSet::where([&](int cell) {
            return cells_.has(cell) && !(board.blockDecorator.cells[cell] & unmatchableDecorators) &&
                   (color == multicolorBlock || board.blockType.cells[cell] == color);
        });
        // One carpet cell among those hit is enough for all of them. The flag is cleared again
        // before a and b are queued.
        laysCarpet_ = std::ranges::any_of(hit, [&](int cell) { return spreadsCarpet(board, cell); });
        for (int cell : hit) queueDamage(cell);
        laysCarpet_ = false;
        if (switches_.useTrvBonuses && color != multicolorBlock)
            for (int cell : hit) damageNeighbours(board, cell, noBlock);
    }
    queueDamage(a);
    queueDamage(b);
    if (hasMulticolor) {
        // Both go as a colour that no goal counts.
        int uncounted = coloredMin;
        while (uncounted <= coloredMax && std::ranges::count(level_->winConditions, uncounted)) ++uncounted;
        // Comes after the hit cells are gathered and the types compared, because it overwrites
        // both blocks; the bonus needs the old type as well.
        for (int cell : {a, b}) {
            board.lastMoveBonus += 10 * weights.ofSpecial(board.blockType.cells[cell]);
            board.blockType.cells[cell] = uncounted;
        }
    }
    processDamagingQueue(board);
    leadCables(board);
}

std::vector<GameState> Simulation::generateShuffles(const GameState& board) {
    std::vector<uint8_t> cells;
    for (int cell : cells_)
        if (int block = board.blockType.cells[cell]; isColor(block) || block == multicolorBlock)
            cells.push_back(cell);
    std::vector<uint8_t> order = cells;
    std::vector<GameState> shuffles(numShuffles, board.clone());
    for (GameState& shuffled : shuffles) {
        shuffle(order);
        // Reads from the untouched board, so no block is lost or doubled while cells are
        // overwritten. Decorators travel with their blocks, and the order carries over from one
        // shuffle to the next.
        for (size_t k = 0; k < cells.size(); ++k) {
            shuffled.blockType.cells[cells[k]] = board.blockType.cells[order[k]];
            shuffled.blockDecorator.cells[cells[k]] = board.blockDecorator.cells[order[k]];
        }
    }
    return shuffles;
}

// Never leaves the last one in its place.
void Simulation::shuffle(std::span<uint8_t> cells) {
    for (int p = 1; p < static_cast<int>(cells.size()); ++p) std::swap(cells[p], cells[random_.range(0, p)]);
}

}
