#include "level/adaptive/simulation/Simulation.h"
#include "level/adaptive/simulation/Swaps.h"

namespace game::simulation {

bool Simulation::ValidateMoveCell(const GameState& board, int i, int j) const {
    return level_->cellType[i][j] != HOLE && matchableType[board.blockType[i][j]] &&
           !(board.blockDecorator[i][j] & UNSWAPPABLE_DECORATORS);
}

bool Simulation::IsMoveCombo(const GameState& board, const Move& move) const {
    return onBoard(move.r1, move.c1) && onBoard(move.r2, move.c2) &&
           (isSpecial(board.blockType[move.r1][move.c1]) || isSpecial(board.blockType[move.r2][move.c2]));
}

bool Simulation::HaveMoves(const GameState& board) const {
    BoardMasks masks(board);
    return haveSwaps(board, masks, (masks.matchable() & cells_) - masks.unswappable);
}

std::vector<GameState> Simulation::GeneratePlayerMoves(const GameState& board, bool withBonus) {
    BoardMasks masks(board);
    CellSet movers = cells_ - masks.unswappable;
    Swaps combos = comboSwaps(masks, movers & masks.matchable());
    Swaps matches = matchingSwaps(board, masks, movers & masks.movable());

    std::vector<GameState> moves;
    auto play = [&](const Swaps& swaps, auto act) {
        for (int cell : swaps[0] | swaps[1] | swaps[2] | swaps[3])
            for (int d = 0; d < 4; ++d) {
                int i = cell / NUM_COLS, j = cell % NUM_COLS, ni = i + di[d], nj = j + dj[d];
                if (!swaps[d].has(cell) || level_->cellBlockedDirections[i][j] >> d & 1) continue;
                GameState& next = moves.emplace_back(board.Clone());
                next.StoreLastMove(i, j, ni, nj);
                act(next, i, j, ni, nj);
                if (withBonus) ComputeBonus(next);
                CollapseDucks(next);
            }
    };
    size_t most = 0;
    for (const Swaps& swaps : {combos, matches})
        for (CellSet cells : swaps) most += cells.size();
    moves.reserve(most);
    play(combos, [&](GameState& next, int i, int j, int ni, int nj) {
        if (withBonus) InitBonusComputation(next);
        DoComboMove(next, i, j, ni, nj);
    });
    play(matches, [&](GameState& next, int i, int j, int ni, int nj) {
        next.SwapElements(i, j, ni, nj);
        if (withBonus) InitBonusComputation(next);
        Blow(next);
    });
    return moves;
}

void Simulation::DoComboMove(GameState& board, int i, int j, int ni, int nj) {
    damagedCells_ = damagedBosses_ = CellSet();
    damageQueueTail_ = 0;
    board.SwapElements(i, j, ni, nj);
    int a = i * NUM_COLS + j, b = ni * NUM_COLS + nj;
    int blockA = board.blockType.cells[a], blockB = board.blockType.cells[b];
    bool hasMulticolor = blockA == MULTICOLOR_BLOCK || blockB == MULTICOLOR_BLOCK;

    if (!hasMulticolor && (isBombBlock(blockA) || isBombBlock(blockB))) {
        queueDamage(isBombBlock(blockA) ? a : b);
        ProcessDamagingQueue(board);
        return;
    }
    if (hasMulticolor) {
        int color = blockA == MULTICOLOR_BLOCK ? blockB : blockA; // two multicolours hit all
        for (int cell : cells_) {
            if (board.blockDecorator.cells[cell] & UNMATCHABLE_DECORATORS) continue;
            if (color != MULTICOLOR_BLOCK && board.blockType.cells[cell] != color) continue;
            queueDamage(cell);
            if (switches_.USE_TRV_BONUSES && color != MULTICOLOR_BLOCK)
                DamageNeighbours(board, cell, NO_BLOCK);
        }
    }
    queueDamage(a);
    queueDamage(b);
    if (hasMulticolor) {
        // Both go as a colour that no goal counts.
        int uncounted = COLORED_MIN;
        while (uncounted <= COLORED_MAX && std::ranges::count(level_->winConditions, uncounted)) ++uncounted;
        for (int cell : {a, b}) {
            board.lastMoveBonus += 10 * weights.ofSpecial(board.blockType.cells[cell]);
            board.blockType.cells[cell] = uncounted;
        }
    }
    ProcessDamagingQueue(board);
}

std::vector<GameState> Simulation::GenerateShuffles(const GameState& board) {
    std::vector<uint8_t> cells;
    for (int cell : cells_)
        if (int block = board.blockType.cells[cell]; isColor(block) || block == MULTICOLOR_BLOCK)
            cells.push_back(cell);
    std::vector<uint8_t> order = cells;
    std::vector<GameState> shuffles(NUM_SHUFFLES, board.Clone());
    for (GameState& shuffled : shuffles) {
        shuffle(order);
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
