/*
 * Plays whole games from copies of one start board and gathers how each ended. For a game, runPass
 * lets a Pass change the caller's board in place: it looks for swaps, takes one, blows and
 * collapses the board, and refills it while a gap can still be closed. Bands of wanted progress
 * are put on the board before each move, and refill reads them to decide whether new blocks have
 * to steer the game. One random source goes on from game to game, so games from the same start can
 * differ.
 */
#include "level/bots/AutoGameRunner.h"

#include "level/bots/LevelDesignException.h"

namespace game {

using namespace simulation;

// One game.
struct AutoGameRunner::Pass {
    // The blow comes first, because the collapse has to close the gaps that it opens. It runs one
    // round only; what is still empty is left to hasGaps and refill.
    void settle(GameState next) {
        board = std::move(next);
        simulation.blow(board);
        simulation.collapse(board);
    }
    // A gap that nothing can reach stays one.
    bool hasGaps() const {
        // Both answers are needed: with the first alone, a gap out of reach would keep the loop in
        // runPass going until it throws.
        return simulation.isHaveEmptyCells(board) && simulation.canCollapseOrGenerate(board);
    }

    std::vector<GameState> findMoves();
    GameState chooseMove(std::vector<GameState> moves, float stupidChance);
    void refill(bool isAdaptive);

    NextStateChooser& chooser;
    Simulation& simulation;
    Random& random;
    // The caller's lastState, not a copy, so the last board is there when runPass returns.
    GameState& board;
};

AutoGameRunner::AutoGameRunner(GeneratorMap generators, std::vector<Band> progresses, Snapshot start,
                               int numMoves, uint64_t seed)
    : generatorCells_(std::move(generators)), winConditionTargetProgresses_(std::move(progresses)),
      start_(std::move(start)), numMoves_(numMoves), random_(seed) {}

RunStatistics AutoGameRunner::runPasses(int totalPasses, float stupidChance, bool enableAdaptivity,
                                        const AdaptivityVersionModel& version) {
    RunStatistics statistics;
    statistics.winConditionTargets = start_.level->winConditions;
    statistics.winConditionDenominators = start_.level->winConditionDenominator;
    // Only judges the last boards. The moves themselves are played on the chooser's own
    // simulation.
    Simulation simulation(start_.level, random_);
    for (; statistics.totalPasses < totalPasses; ++statistics.totalPasses) {
        PassStatistics pass;
        try {
            GameState last;
            pass.moves = runPass(stupidChance, enableAdaptivity, version, last);
            pass.isWin = simulation.isFinal(last);
            pass.score = last.currentScore;
            pass.winConditionProgresses.assign(last.winConditionProgresses.begin(),
                                               last.winConditionProgresses.end());
        } catch (const std::exception& error) {
            // Drops whatever was filled in before the throw. The progresses are still sized to the
            // goals, so a broken game has a zero for each.
            pass = {.isError = true, .errors = {error.what()}};
            pass.winConditionProgresses.resize(statistics.winConditionTargets.size());
        }
        statistics.passStatistics.push_back(std::move(pass));
    }
    return statistics;
}

int AutoGameRunner::runPass(float stupidChance, bool enableAdaptivity, const AdaptivityVersionModel& version,
                            GameState& lastState) {
    lastState = start_.board.clone();
    constexpr Simulation::Switches fourLeaveBonus{true, false};
    NextStateChooser chooser(start_.level, generatorCells_, version, false, fourLeaveBonus, random_);
    Pass pass{chooser, chooser.simulation(), random_, lastState};
    for (int move = 0; move < numMoves_; ++move) {
        // The share runs from 0 to 1: of 30 moves the first gives 0 / 29 and the last 29 / 29.
        // With a single move, max keeps the divisor at 1. It comes before the swap, as the refills
        // after it are measured by these bands.
        setBands(lastState, float(move) / float(std::max(1, numMoves_ - 1)));
        auto moves = pass.findMoves();
        // An empty list means that a mix has left gaps. The swap is left out, but the round still
        // counts as a move.
        if (!moves.empty()) pass.settle(pass.chooseMove(std::move(moves), stupidChance));
        for (int refills = 0; pass.hasGaps(); ++refills) {
            // Counted from 0, so 21 refills are made before this throws. Of these only 0, 1 and 2
            // may be adaptive.
            if (refills > maxCollapses)
                throw LevelDesignException(
                    "Конфигурация генераторов приводит к очень длинному циклу опадений");
            pass.refill(enableAdaptivity && refills < maxAdaptiveCollapses);
        }
        if (pass.simulation.processMovingElements(lastState) || pass.simulation.isFinal(lastState))
            return move + 1;
    }
    return numMoves_;
}

void AutoGameRunner::setBands(GameState& board, float share) const {
    for (int goal = 0; goal < board.winConditionProgresses.size(); ++goal) {
        bool hasBand = size_t(goal) < winConditionTargetProgresses_.size();
        // Goals past the end of the list have no band and get 0 to 1: with two bands and three
        // goals, that is the third.
        auto* band = hasBand ? &winConditionTargetProgresses_[size_t(goal)] : nullptr;
        board.winConditionMinTargteProgress[goal] = band ? band->first(share) : 0;
        board.winConditionMaxTargteProgress[goal] = band ? band->second(share) : 1;
    }
}

// None when a mix of the board has left gaps: they are filled first.
std::vector<GameState> AutoGameRunner::Pass::findMoves() {
    constexpr int patience = 100;
    for (int mixes = 0; mixes < patience; ++mixes) {
        auto moves = simulation.generatePlayerMoves(board, false);
        if (!moves.empty()) return moves;
        // Only the first of the offered mixes is used. It may burst blocks when it settles, hence
        // the look for gaps before the next search.
        settle(simulation.generateShuffles(board).at(0));
        if (hasGaps()) return {};
    }
    throw LevelDesignException("there is no swap, however the blocks are mixed");
}

GameState AutoGameRunner::Pass::chooseMove(std::vector<GameState> moves, float stupidChance) {
    if (random.value() < stupidChance) return moves[size_t(random.range(0, int(moves.size())))];
    GameState ambitious = board.clone();
    // Both ends go to 0 on a copy, so the search for the best swap doesn't depend on the band of
    // this move.
    std::ranges::fill(ambitious.winConditionMinTargteProgress, 0);
    std::ranges::fill(ambitious.winConditionMaxTargteProgress, 0);
    auto best = chooser.getTheBestGameState(ambitious);
    if (!best) return moves[0];
    // The search ran with zeroed bands. The real ones are put back, or refill would measure
    // progress against 0.
    best->board.winConditionMinTargteProgress = board.winConditionMinTargteProgress;
    best->board.winConditionMaxTargteProgress = board.winConditionMaxTargteProgress;
    return best->board;
}

// Searches only when progress has left its band; otherwise, or when the search finds nothing, one
// random filling is taken.
void AutoGameRunner::Pass::refill(bool isAdaptive) {
    auto best = isAdaptive && !simulation.isProgressInsideTargets(board) ? chooser.getTheBestGameState(board)
                                                                         : std::nullopt;
    settle(best ? best->board : chooser.generateRandomGameStates(board, 1).at(0));
}

}
