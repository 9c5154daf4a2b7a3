/*
 * Checks the simulation against the game, move by move. The session's events drive it: the start
 * of a step takes a snapshot, a swap notes its two cells, and the start of the action sequence
 * plays that swap on a copy. While the foreseen board is kept, isChoosing holds back new blocks.
 * onFrame waits until the real board rests, then compare counts a hit, a miss or a move left to
 * chance, and lets the blocks come.
 */
#include "tools/runs/Foresight.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/adaptive/simulation/Simulation.h"
#include "level/blocks/bonus/BonusEffects.h"

namespace game {

DESCRIBE(Foresight) { d.base<Scriptlet>().implements<IRefillChooser>(); }

using namespace simulation;

// The tally is kept as a pointer and must outlive the games that are watched.
void Foresight::watch(const Ref<FMInGameCycleController>& session, Tally& tally, bool showsMisses) {
    session_ = session;
    tally_ = &tally;
    showsMisses_ = showsMisses;
    factory_ = std::make_unique<GameStateFactory>(session);
    session->collapseSolver()->refillChooser = this;
    session->startStep.add({this, [this] { before_ = factory_->createGameState(); }});
    session->shuffleStarted.add(
        {this, [this](const Ref<CellPosition>& first, const Ref<CellPosition>& second, bool goesBack) {
             // A swap that goes back isn't a move; without a first cell foresee does nothing.
             first_ = goesBack ? nullptr : first;
             second_ = second;
         }});
    session->actionSequenceStarted.add({this, &Foresight::foresee});
    S::di<BonusEffects>()->projectileLaunched.add({this, [this](const Projectile& projectile) {
                                                       isLeftToChance_ |=
                                                           projectile.kind != Projectile::Kind::ray;
                                                   }});
}

// A move that begins before the last one was compared drops both the foreseen board and the
// snapshot, so neither move is counted. Foresight resumes with the next snapshot.
void Foresight::foresee() {
    bool isInterrupted = foreseen_.has_value(); // the player didn't wait for the end of the last move
    foreseen_.reset();
    if (isInterrupted) before_.reset();
    if (!before_ || !first_) return;
    Simulation simulation(before_->level, random_, {.useTrvBonuses = true, .disableHoleFlythrough = false});
    // A copy, since compare still prints the board from before the move.
    GameState board = before_->board.clone();
    auto [c1, r1] = std::pair(first_->currentSectorLocalCol, first_->currentSectorLocalRow);
    auto [c2, r2] = std::pair(second_->currentSectorLocalCol, second_->currentSectorLocalRow);
    // Stored first, because isMoveCombo is asked about the board's last move.
    board.storeLastMove(r1, c1, r2, c2);
    if (simulation.isMoveCombo(board, board.getLastMove()))
        simulation.doComboMove(board, r1, c1, r2, c2);
    else
        board.swapElements(r1, c1, r2, c2);
    simulation.settle(board);
    move_ = {r1, c1, r2, c2};
    simulation.processBombs(board);
    foreseen_ = Snapshot{board, before_->level};
    // Each swap is foreseen once; a sequence that starts without a new swap finds no first cell.
    first_ = nullptr;
    // Only what is launched from here on belongs to this move.
    isLeftToChance_ = false;
    quietFrames_ = 0;
}

void Foresight::onFrame() {
    if (!foreseen_) return;
    auto& grid = *session_->grid();
    // The grid's change count is compared with that of the previous frame. Any change or running
    // action sets quietFrames_ back to 0, so the 20 frames must follow one another.
    bool isQuiet = grid.changes() == seenChanges_ && !session_->isSomethingHappening() &&
                   grid.isAllCellPositionsUnlocked() &&
                   std::ranges::none_of(session_->currentWinConditions(), &WinCondition::isFlying);
    seenChanges_ = grid.changes();
    quietFrames_ = isQuiet ? quietFrames_ + 1 : 0;
    constexpr int enough = 20; // for all that still waits a moment before it falls or matches
    if (quietFrames_ >= enough) compare();
}

void Foresight::compare() {
    // Emptied before anything can return, or new blocks would be held back for good.
    GameState foreseen = std::exchange(foreseen_, {})->board;
    auto now = factory_->createGameState();
    if (!now) return;
    if (isLeftToChance_) {
        ++tally_->left;
        return;
    }
    ++tally_->moves;
    GameState& real = now->board;
    // Where the snapshot has no win condition, the real progress is taken over, so that it can't
    // count as a miss.
    for (int k = 0; k < real.winConditionProgresses.size(); ++k)
        if (!now->level->winConditions[size_t(k)])
            foreseen.winConditionProgresses[k] = real.winConditionProgresses[k];
    if (verifyStateModifications(real, foreseen)) {
        ++tally_->hits;
        return;
    }
    auto numbers = [](const GameState& board, int cell) {
        return std::array{int(board.blockType.cells[cell]), board.blockDecorator.cells[cell],
                          board.cellDecorator.cells[cell] & meaningfulCellDecorator,
                          int(board.movesToAction.cells[cell])};
    };
    // Finds the first cell that differs, row by row. If the cells agree in all four numbers, the
    // miss is booked under "progress".
    int cell = 0;
    while (cell < numCells && numbers(real, cell) == numbers(foreseen, cell)) ++cell;
    std::string where = cell < numCells ? elementAt(cell) : "progress";
    ++tally_->differences[where];
    if (!showsMisses_) return;
    if (cell < numCells) {
        auto is = numbers(real, cell), was = numbers(foreseen, cell);
        // In each pair the real number comes first, then the foreseen one. The cell 2 * numCols +
        // 3 is row 2, column 3.
        std::printf("row %d, column %d: block %d for %d, its covers %d for %d, the ground %d for %d, hits %d "
                    "for %d\n",
                    cell / numCols, cell % numCols, is[0], was[0], is[1], was[1], is[2], was[2], is[3],
                    was[3]);
    }
    Simulation simulation(now->level, random_);
    std::printf("%s, after %s\nbefore\n%sforeseen\n%sreal\n%s\n", where.c_str(), move_.toString().c_str(),
                simulation.toString(before_->board).c_str(), simulation.toString(foreseen).c_str(),
                simulation.toString(real).c_str());
}

// Names what lies on the real board, so a block foreseen where none is counts as "free".
std::string Foresight::elementAt(int cell) const {
    auto position = session_->grid()->currentSector().getCellPositionForced(cell % numCols, cell / numCols);
    if (!position || !position->block()) return "free";
    return position->block()->blockModel->view;
}

}
