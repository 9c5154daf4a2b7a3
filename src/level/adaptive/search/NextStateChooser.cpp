/*
 * Looks for the best next state of a board, in one of two ways. In simple mode it draws whole
 * refills until the budget of boards or time is spent, and draws its answer from the ones with the
 * lowest value. Otherwise it searches a tree in turns: refills take the least value, the player's
 * swaps the greatest, and alpha and beta cut what can't matter. Each query resets the counter and
 * the clock and loads its constants first; as these live in the object, queries must not overlap.
 */
#include "level/adaptive/search/NextStateChooser.h"

namespace game::simulation {

NextStateChooser::NextStateChooser(std::shared_ptr<const LevelTables> level, const GeneratorMap& generators,
                                   const AdaptivityVersionModel& version, bool simpleMode,
                                   Simulation::Switches switches, engine::Random& random,
                                   std::stop_token stop)
    : distributionPenaltyK(version.distributionPenaltyK), simulation_(std::move(level), random, switches),
      generators_(generators), distributionPenalty_(generators, version.useDistributionPenaltyFix),
      simpleMode_(simpleMode), random_(random), stop_(std::move(stop)) {}

void NextStateChooser::loadAdaptivityConstants() {
    numStatesPerStep = 3;
    numMovesPerStep = 3;
    maxMoveDepth = 0;
    maxCollapseDepth = 0;
    generateStates = 25;
    generateFirstLayerStates = 100;
    // An effort of 0 gives 10 boards, 0.5 gives 44 and 1 gives 200.
    maxStatesConsidered = int(10 * std::pow(20.f, effort));
    maxExecutionTime = 100;
    collapsePenalty = 0.01f;
    progressMultiplierDecay = 0;
    isBotMode_ = false;
    // Both sets of constants share one simulation, so the weights that the bots' set has changed
    // must be undone here.
    simulation_.weights = Weights();
}

void NextStateChooser::loadBotConstants() {
    numStatesPerStep = 4;
    numMovesPerStep = 5;
    maxMoveDepth = 2;
    maxCollapseDepth = 1;
    generateStates = 50;
    generateFirstLayerStates = 10;
    maxStatesConsidered = 2000;
    maxExecutionTime = 400;
    collapsePenalty = 0;
    progressMultiplierDecay = 0.2f;
    isBotMode_ = true;
    Weights& weights = simulation_.weights;
    weights.multicolorAdd = 0.03f;
    weights.waveAdd = 0.01f;
    weights.plaguePenalty = 0.01f;
    weights.boxPenalty = 0.009f;
    weights.bombPenalty = 0.05f;
    weights.duckSumBase = 0.1f;
    weights.duckSumDenominator = 10;
    weights.markConditionNoMatch = weights.colorConditionNoMatch = 0.01f;
    weights.markConditionPossibleMatch = weights.colorConditionPossibleMatch = weights.iceConditionMatch =
        0.08f;
}

bool NextStateChooser::isOver() const {
    return considered_ >= maxStatesConsidered || stop_.stop_requested() ||
           watch_.seconds() * 1000 > maxExecutionTime;
}

std::optional<NextStateChooser::Choice> NextStateChooser::getTheBestGameState(const GameState& current,
                                                                              bool forcePlayer) {
    considered_ = 0;
    watch_.restart();
    if (simpleMode_) return findRefill(current);
    // A board that still has to fall or fill is judged from the generators' side; a settled one,
    // or one where the caller insists, from the player's.
    if (forcePlayer || !simulation_.canCollapseOrGenerate(current))
        loadBotConstants();
    else
        loadAdaptivityConstants();
    Node best = search(current, -100, 100, {}, forcePlayer);
    if (!best.first) return {};
    Choice choice{*best.first, {}, {}, best.value};
    if (best.isMove) choice.move = best.first->getLastMove();
    return choice;
}

// How far, and which way, each goal should move to get into the wanted band. The more of a goal is left, the more it counts.
ConditionValues NextStateChooser::wishes(const GameState& current) const {
    ConditionValues wishes = current.winConditionProgresses;
    float sum = 0;
    for (int k = 0; k < wishes.size(); ++k) {
        float progress = wishes[k];
        float low = current.winConditionMinTargteProgress[k], high = current.winConditionMaxTargteProgress[k];
        // With a tolerance of 0.5 a band from 0.4 to 0.6 shrinks to 0.45 to 0.55. Progress 0.3
        // then lacks 0.15, times the 0.7 that is left: 0.105. A band whose ends are crossed
        // shrinks to its middle.
        float middle = (low + high) / 2, near = tolerance * std::max(0.f, high - low) / 2;
        wishes[k] =
            (std::clamp(progress, middle - near, middle + near) - progress) * std::max(0.f, 1 - progress);
        sum += wishes[k] * wishes[k];
    }
    // Scaled to length 1, so that 0.3 and 0.4 turn into 0.6 and 0.8. If no goal needs to move, all
    // stay 0 and nothing is divided.
    if (sum > 0)
        for (float& wish : wishes) wish /= std::sqrt(sum);
    return wishes;
}

// Cascades come as often as by chance: the best board with one and the best without are sought apart, and the lot falls
// between them as it does between all.
std::optional<NextStateChooser::Choice> NextStateChooser::findRefill(const GameState& current) {
    loadAdaptivityConstants();
    GameStateGenerator generator(simulation_, generators_, current);
    if (generator.isEmpty()) return Choice{current, {}, {}};
    struct Best {
        float value = std::numeric_limits<float>::max();
        GameState board;
        GameStateGenerator::Drops drops;
        int count = 0;
    };
    std::array<Best, 2> best; // without and with a cascade
    ConditionValues wishes = this->wishes(current);
    GameState board;
    GameStateGenerator::Drops drops;
    for (; !isOver(); ++considered_) {
        generator.generateGameState(board, drops, random_);
        // Matches are blown first: if something can fall or enter afterwards, the refill has set
        // off a cascade.
        simulation_.blow(board);
        bool isCascade = simulation_.canCollapseOrGenerate(board);
        ++best[isCascade].count;
        float value = colours.excess(GameStateGenerator::colours(drops), generator.expectedColours());
        if (!simulation_.haveTargets(board)) value += noTargetsPenalty;
        if (!simulation_.haveMoves(board)) value += noMovesPenalty;
        value += distributionPenalty_(board) * distributionPenaltyK * distributionWeight;
        ConditionValues expected = simulation_.getExpectedProgresses(board);
        if (nextSwaps) {
            ConditionValues gains = nextSwaps->gains(simulation_, board);
            std::ranges::transform(expected, gains, expected.begin(), std::plus());
        }
        // Wishes of 0.6 and 0.8 with expected progress of 0.1 and 0.2 lower the value by 0.22. A
        // goal that is beyond its band has a negative wish, so its progress raises the value.
        value -= std::inner_product(expected.begin(), expected.end(), wishes.begin(), 0.f);
        // The count has to be carried over, since the whole entry is replaced.
        if (value < best[isCascade].value) best[isCascade] = {value, board, drops, best[isCascade].count};
    }
    // 30 cascades among 100 boards and a penalty of 0.5 give a chance of 0.3 * 0.5 = 0.15.
    float chance = float(best[true].count) / float(std::max(1, considered_));
    bool isCascade = random_.value() < chance * (1 - additionalCollapsePenalty);
    // The drawn kind may not have come up at all; then the other one is taken. Both are empty if
    // the search was over before its first board.
    if (best[isCascade].drops.empty()) isCascade = !isCascade;
    Best& found = best[isCascade];
    if (found.drops.empty()) return {};
    return Choice{found.board, {}, generator.queues(found.drops), found.value};
}

NextStateChooser::Node NextStateChooser::search(const GameState& current, float alpha, float beta,
                                                Depth depth, bool forcePlayer) {
    ++considered_;
    bool isRoot = depth.collapse + depth.move == 0;
    if (isOver() || depth.collapse > maxCollapseDepth || depth.move > maxMoveDepth ||
        (!isRoot && simulation_.isFinal(current))) {
        // The estimate is written into the board it is given, so a copy is used and current stays
        // as it was.
        GameState board = current;
        return {simulation_.getTotalEstimate(board), current};
    }
    // forcePlayer holds for this node alone; the deeper ones are called with false.
    if (!forcePlayer && simulation_.canCollapseOrGenerate(current)) {
        Node best = getLeastDelta(
            generateRandomGameStates(current, isRoot ? generateFirstLayerStates : generateStates), current,
            alpha, beta, depth);
        best.value += collapsePenalty * float(depth.collapse);
        best.isMove = false;
        return best;
    }
    auto swaps = simulation_.generatePlayerMoves(current, isBotMode_ && depth.move == 0);
    bool isMove = !swaps.empty();
    // Without a swap the board is shuffled instead, and the result isn't reported as a move.
    if (!isMove) {
        swaps = simulation_.generateShuffles(current);
        for (GameState& shuffled : swaps) simulation_.blow(shuffled);
    }
    Node best = getGreatestDelta(std::move(swaps), alpha, beta, depth);
    best.isMove = isMove && best.first;
    return best;
}

void NextStateChooser::sortByEstimate(std::vector<GameState>& boards) const {
    for (GameState& board : boards) simulation_.getTotalEstimate(board);
    std::ranges::stable_sort(boards, {}, &GameState::estimate);
}

// The player's turn.
NextStateChooser::Node NextStateChooser::getGreatestDelta(std::vector<GameState> moves, float alpha,
                                                          float beta, Depth depth) {
    bool isRoot = depth.collapse + depth.move == 0;
    if (isRoot && isBotMode_) moves_.clear();
    sortByEstimate(moves);
    Node best{-100, {}};
    // From the highest estimate down: good swaps early raise alpha, and later ones can be cut.
    for (size_t i = moves.size(); i-- > 0;) {
        // At the root this limit doesn't hold, so a bot gets values for more swaps than the best
        // few.
        if (!isRoot && int(moves.size() - i) > numMovesPerStep) break;
        GameState& move = moves[i];
        // The board right after the swap is kept for the answer; the fall is played on a clone.
        GameState next = move.clone();
        simulation_.collapse(next);
        next.progressMultiplier -= progressMultiplierDecay;
        // The depth of refills starts over at 0 after a swap.
        float value = search(next, alpha, beta, {0, depth.move + 1}, false).value;
        if (depth.move == 0 && isBotMode_) value += move.lastMoveBonus;
        if (isRoot && isBotMode_) moves_.push_back({move, value});
        if (value > best.value) best = {value, move};
        alpha = std::max(alpha, value);
        if (beta <= alpha) break;
    }
    return best;
}

// New blocks come.
NextStateChooser::Node NextStateChooser::getLeastDelta(std::vector<GameState> refills,
                                                       const GameState& current, float alpha, float beta,
                                                       Depth depth) {
    bool isRoot = depth.collapse + depth.move == 0;
    Node best{std::numeric_limits<float>::max(), {}};
    int tried = 0;
    // The lowest estimate comes first. The list must not be empty, because its last board is the
    // answer when all are skipped.
    for (GameState& refill : refills) {
        GameState next = refill.clone();
        simulation_.blow(next);
        simulation_.collapse(next);
        // A refill that leads back to the same board would only repeat this node one level deeper.
        if (next == current) continue;
        float value = search(next, alpha, beta, {depth.collapse + 1, depth.move}, false).value;
        if (value < best.value) best = {value, refill};
        beta = std::min(beta, value);
        if (alpha >= beta) break;
        // Skipped refills aren't counted. The root goes on past numStatesPerStep until the budget
        // is spent or the list ends.
        if (++tried >= numStatesPerStep && (!isRoot || isOver())) break;
    }
    // Without a usable value the node falls back on an estimate: of the current board if a refill
    // was chosen but lies above 100, else of the last refill, which then becomes the answer.
    if (best.first && best.value <= 100) return best;
    GameState board = best.first ? current : refills.back();
    if (!best.first) best.first = board;
    best.value = simulation_.getTotalEstimate(board);
    return best;
}

std::vector<std::pair<GameState, GenerationQueues>> NextStateChooser::generateRandomGameStatesWithHistory(
    const GameState& start, int amount) {
    GameStateGenerator generator(simulation_, generators_, start);
    // A negative amount gives an empty list.
    std::vector<std::pair<GameState, GenerationQueues>> boards(size_t(std::max(0, amount)));
    GameStateGenerator::Drops drops;
    for (auto& [board, queues] : boards) {
        generator.generateGameState(board, drops, random_);
        queues = generator.queues(drops);
    }
    return boards;
}

// Nothing falls: each empty cell between a generator and the next one below it is filled in its place.
std::vector<GameState> NextStateChooser::generateRandomGameStates(const GameState& start, int amount) {
    std::vector<GameState> boards(size_t(std::max(0, amount)), start.clone());
    for (GameState& board : boards)
        for (int cell = 0; cell < numCells; ++cell) {
            auto& generator = generators_.cells[cell];
            uint8_t last = noBlock;
            // Row 0 is the lowest: from 2 * numCols + 3 the way leads to numCols + 3, then to 3,
            // and a negative number ends it. A cell without a generator ends it at once.
            for (int below = cell; generator && below >= 0; below -= numCols) {
                if (simulation_.level().cellType.cells[below] == hole) continue;
                if (board.blockType.cells[below] == noBlock) {
                    auto drop = generator->generateBlock(board.blockType, random_, last);
                    last = board.blockType.cells[below] = drop.code;
                    board.blockDecorator.cells[below] = drop.covers;
                }
                // Cells are visited from the bottom row up, so the generator met here has already
                // had its turn with its own cell and those below, and the walk can stop.
                if (below != cell && generators_.cells[below]) break;
            }
        }
    sortByEstimate(boards);
    return boards;
}

}
