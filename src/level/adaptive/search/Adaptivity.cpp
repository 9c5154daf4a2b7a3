/*
 * Runs two kinds of search on a worker, each on its own copy of the board and the generators.
 * doMagic looks for the next blocks: begin takes the snapshot and shifts its targets by karma,
 * findRefill works on it, and onFound puts the result into the generators' queues and raises
 * didMagicEvent. computeBestPlayerMove looks for a swap and hands it over through
 * bestPlayerMoveComputed. What has dropped meanwhile is gathered in colours_ by countDrop and goes
 * into the next refill search.
 */
#include "level/adaptive/search/Adaptivity.h"

#include "core/registry/ComponentProvider.h"
#include "engine/base/Guard.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"
#include "level/adaptive/karma/AdaptivityVersionController.h"
#include "level/adaptive/search/SimpleGeneratorMapFactory.h"
#include "level/collapse/CollapseSolver.h"
#include "models/catalogue/LvlModel.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

using namespace simulation;

DESCRIBE(Adaptivity) { d.base<Scriptlet>(); }

// All that a search needs, so that it touches nothing of the game.
struct Adaptivity::Search {
    Snapshot start;
    GeneratorMap generators;
    AdaptivityVersionModel version;
    Simulation::Switches switches;
    uint64_t seed;
    bool simpleMode;
    // Set by begin for a refill. A search for the player's move leaves them at 0.
    float additionalCollapsePenalty = 0, tolerance = 0, effort = 0;
    ColourBalance colours = {};

    NextStateChooser chooser(Random& random, const std::stop_token& stop) const {
        return {start.level, generators, version, simpleMode, switches, random, stop};
    }
    Found findRefill(const std::stop_token& stop) const;
    std::optional<Move> findMove(float randomStepChance, const std::stop_token& stop) const;
};

Ref<Adaptivity> Adaptivity::create(const Ref<AbstractInGameCycleController>& session, bool simpleMode) {
    auto adaptivity = session->grid()->node()->add<Adaptivity>();
    adaptivity->session_ = session;
    adaptivity->simpleMode_ = simpleMode;
    adaptivity->gameStateFactory = std::make_unique<GameStateFactory>(session);
    return adaptivity;
}

// Both jobs report back to this object, so neither may outlive it.
void Adaptivity::onDestroy() {
    pass_.cancel();
    playerSearch_.cancel();
}

AdaptivityVersionModel Adaptivity::version() const {
    int own = AdaptivityVersionController::versionOf(*session_->currentLvl()->inGame());
    auto controller = D::i<AdaptivityVersionController>();
    // A version of the level's own, other than 0, goes before that of the player's group. Without
    // a controller the level's value stands, even if it is 0.
    return own || !controller ? AdaptivityVersionModel(own) : controller->adaptivityVersionModel();
}

// The search has a chance of its own, which begins with one draw of the game's.
Adaptivity::Search Adaptivity::prepare(Snapshot start, bool simpleMode) {
    // Kept as a member as well as copied into the search, because countDrop needs the generators
    // after the search has gone off with its copy.
    generatorCells_ = SimpleGeneratorMapFactory(*session_).createSimpleGeneratorMap();
    constexpr bool fourLeaveBonus = true;
    auto seed = uint64_t(Random::shared().range(0, std::numeric_limits<int>::max()));
    return {std::move(start),
            generatorCells_,
            version(),
            {fourLeaveBonus, session_->grid()->level().disableFlyThroughHoles},
            seed,
            simpleMode};
}

// Plain blocks never withstand a hit; what else is locked may just have got one.
bool Adaptivity::isDoomed(const CellPosition& position) {
    auto& block = position.block();
    return position.isLock() && block && !block->isCollapsing() && !block->decoratedBlock() &&
           block->blockModel->isBasicColored();
}

void Adaptivity::removeDoomed(GameState& board) const {
    for (auto& position : session_->grid()->currentSector().allCellPositionList()) {
        int row = position->currentSectorLocalRow, column = position->currentSectorLocalCol;
        if (!onBoard(row, column) || !isDoomed(*position)) continue;
        // Block, decorator and counter are cleared together; one left behind would belong to a
        // block that is no longer there. The search then sees a gap to be filled.
        board.blockType[row][column] = noBlock;
        board.blockDecorator[row][column] = 0;
        board.movesToAction[row][column] = 0;
    }
}

void Adaptivity::doMagic(float karma) {
    // The running pass will raise didMagicEvent itself, so a second call is dropped without an
    // event or a count.
    if (isSearching()) return;
    ++passes;
    guarded([&] {
        if (auto start = getCurrentGameState()) begin(std::move(*start), karma);
    });
    // Without a snapshot, or after an error in begin, no onFound will follow. The event is raised
    // here so that listeners don't wait for an answer in vain.
    if (!isSearching()) didMagicEvent.raise();
}

void Adaptivity::begin(Snapshot start, float karma) {
    removeDoomed(start.board);
    // Moves the band of target progress by a tenth of karma, with 1 as the upper limit: at karma 4
    // a band from 0.3 to 0.7 becomes 0.7 to 1. Negative karma moves it down.
    for (auto* ends :
         {&start.board.winConditionMinTargteProgress, &start.board.winConditionMaxTargteProgress})
        for (float& end : *ends) end = std::min(1.f, end + karma / 10);
    Search search = prepare(std::move(start), simpleMode_);
    search.additionalCollapsePenalty = additionalCollapsePenalty;
    constexpr float decided = 3; // karma that leads to the middle of the band; without any its edge will do
    // Falls from 1 at karma 0 to 0 at 3 and beyond, on either side: 1.5 or -1.5 gives 0.5. The
    // effort below grows the other way, 0.15 for the same karma.
    search.tolerance = std::max(0.f, 1 - std::abs(karma) / decided);
    search.effort = std::abs(karma) / 10;
    search.colours = colours_;
    // The search is moved into the job, which then owns all its data; the board may change
    // meanwhile.
    pass_ = Workers::run(
        [search = std::move(search)](const std::stop_token& stop) { return search.findRefill(stop); },
        {this, &Adaptivity::onFound});
}

// Where all goes as it should, chance decides.
Adaptivity::Found Adaptivity::Search::findRefill(const std::stop_token& stop) const {
    Random random(seed);
    auto chooser = this->chooser(random, stop);
    auto& simulation = chooser.simulation();
    // Nothing can move or drop, so the queues stay empty.
    if (!simulation.canCollapseOrGenerate(start.board)) return {GenerationQueues()};
    // Without karma, or with progress already inside the band, one random filling is enough. Like
    // the return above it reports no boards considered, and so onFound doesn't count it as a
    // search.
    if (version.version == AdaptivityVersionModel::noKarma || simulation.isProgressInsideTargets(start.board))
        return {chooser.generateRandomGameStatesWithHistory(start.board, 1).front().second};
    chooser.additionalCollapsePenalty = additionalCollapsePenalty;
    chooser.tolerance = tolerance;
    chooser.effort = effort;
    chooser.colours = colours;
    auto choice = chooser.getTheBestGameState(start.board);
    Found found{{}, chooser.totalStatesConsidered()};
    // Without a choice the queues stay empty; the generators then get nothing from this pass and
    // go by their own rules.
    if (choice)
        found.queues = std::move(choice->queues);
    else
        Log::warning("Unable to get nextGameState, check level design");
    return found;
}

void Adaptivity::onFound(const JobResult<Found>& found) {
    // Let go of before the event at the end, so that a listener finds this pass over.
    pass_ = {};
    if (auto* error = found.error()) {
        Log::error(std::string("The search for the next blocks failed: ") + error->what());
    } else {
        statesConsidered += found->considered;
        searches += found->considered > 0;
        applyGameState(found->queues);
    }
    didMagicEvent.raise();
}

void Adaptivity::applyGameState(const GenerationQueues& queues) {
    for (auto& position : session_->grid()->currentSector().allCellPositionList()) {
        int row = position->currentSectorLocalRow, column = position->currentSectorLocalCol;
        if (!position->generator || !onBoard(row, column)) continue;
        auto& queue = position->generator->generationBlockQueue;
        // Emptied even if nothing new comes for this generator, else blocks left from an earlier
        // pass would mix with this answer.
        queue.clear();
        auto blocks = queues.getGeneratedBlocks(row, column);
        auto decorators = queues.getGeneratedDecorators(row, column);
        // Both lists run in parallel, with 0 for no decorator. Each entry is a stack with the
        // block first: block 5 with decorator 12 becomes {5, 12}, without one {5}.
        for (size_t i = 0; i < blocks.size(); ++i) {
            queue.push_back({blocks[i]});
            if (decorators[i]) queue.back().push_back(decorators[i]);
        }
    }
}

void Adaptivity::countDrop(const CellPosition& place, int blockId) {
    int row = place.currentSectorLocalRow, column = place.currentSectorLocalCol;
    auto model = session_->grid()->blockBank().getModelById(blockId);
    // Goes by the generators of the last prepare. A block the bank doesn't know, or a place that
    // had no generator then, is not counted.
    if (!model || !onBoard(row, column) || !generatorCells_[row][column]) return;
    // The id is translated first, because the search counts in the blocks of the simulation, not
    // in those of the game.
    colours_.count(InGameModelsCollection::instance().simulated(*model).block, *generatorCells_[row][column]);
}

void Adaptivity::computeBestPlayerMove(float randomStepChance) {
    auto start = getCurrentGameState();
    // Raised empty rather than not at all, so that the caller gets an answer here too.
    if (!start) return bestPlayerMoveComputed.raise({});
    Search search = prepare(std::move(*start), false);
    // The search for a swap doesn't use the snapshot's band, nor is it shifted by karma: both ends
    // are set to 0.
    for (auto* ends : {&search.start.board.winConditionMinTargteProgress,
                       &search.start.board.winConditionMaxTargteProgress})
        std::ranges::fill(*ends, 0);
    playerSearch_ =
        Workers::run([search = std::move(search), randomStepChance](
                         const std::stop_token& stop) { return search.findMove(randomStepChance, stop); },
                     {this, [this](const JobResult<std::optional<Move>>& move) {
                          // The error has to be checked first, since there is no result to look
                          // into when the job failed. All three outcomes end in the event below, a
                          // failure with nullopt.
                          if (auto* error = move.error())
                              Log::error(std::string("The search for a swap failed: ") + error->what());
                          else if (!*move)
                              Log::error("Unable to gather player move");
                          bestPlayerMoveComputed.raise(move.error() ? std::nullopt : *move);
                      }});
}

std::optional<Move> Adaptivity::Search::findMove(float randomStepChance, const std::stop_token& stop) const {
    Random random(seed);
    auto chooser = this->chooser(random, stop);
    GameState board = start.board;
    // What is still falling or matching has to settle first, since the swap is chosen on the board
    // that results.
    chooser.simulation().collapse(board);
    // The state it returns isn't needed: the call is made for the moves it gathers, which are read
    // on the next line.
    chooser.getTheBestGameState(board, true);
    auto best = chooseMove(chooser.moves(), randomStepChance, random);
    return best ? std::optional(best->s.getLastMove()) : std::nullopt;
}

// Starts at the best move and may step down to weaker ones. A step needs a draw below
// randomStepChance and a next move that lags behind the best by no more than half of that chance.
// With 0.4 and a best value of 10, a next one of 8.5 (lag 0.15) can be taken, one of 7 (lag 0.3)
// ends the walk. With a chance of 0 the best is always returned.
std::optional<StateWithValue> Adaptivity::chooseMove(std::vector<StateWithValue> moves,
                                                     float randomStepChance, Random& random) {
    if (moves.empty()) return {};
    std::ranges::stable_sort(moves, StateWithValueComparer());
    float best = moves.front().value;
    size_t i = 0;
    // The bound keeps moves[i + 1] inside the list, so the walk can't go past the last move.
    for (; i + 1 < moves.size() && random.value() < randomStepChance; ++i)
        if (randomStepChance * 0.5f < 1 - moves[i + 1].value / best) break;
    return moves[i];
}

}
