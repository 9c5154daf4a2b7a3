/*
 * Runs one level: it builds the board, counts moves and seconds, and announces states and results
 * by events. The calls go loadLvl, startGame, resume; falls and input stay locked from the making
 * of the board to the first resume. From then on onFrame drives the session: it runs waiting
 * actions while the board is quiet and looks at the result when the board comes to rest. Changes
 * of resources and goals reach lockWhenDecided at once, which stops input, while updateGameResult
 * waits for rest before it settles a win or a loss.
 */
#include "level/session/BaseInGameCycleController.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "engine/scene/Time.h"
#include "level/Events.h"
#include "level/adaptive/karma/AdaptivityVersionController.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/session/build/ElementFactories.h"
#include "level/session/build/GridBuilder.h"

namespace game {

DESCRIBE(BaseInGameCycleController) { d.base<AbstractInGameCycleController>(); }

void BaseInGameCycleController::onCreate() {
    SceneComponentProvider::registerComponent<BaseInGameCycleController>(this);
    setState(InGameState::inited);
}

void BaseInGameCycleController::setState(InGameState state) {
    // Setting the same state again raises nothing. The new state is stored before the event goes
    // out, so handlers that ask the session already see it.
    if (state == state_) return;
    currentInGameStateChangeEventHandler.raise(std::exchange(state_, state), state);
}

void BaseInGameCycleController::setResult(GameResult result) {
    if (result == result_) return;
    currentGameResultChangeEventHandler.raise(std::exchange(result_, result), result);
    if (result != GameResult::preWin) return;
    // Comes after the event, so its handlers run before the moves left are turned into the steps
    // of the show.
    setWinStepCount(calcPreWinSteps());
    confirmActivityFor(0.5); // a moment to see it; the show begins when the board is at rest again
}

void BaseInGameCycleController::loadLvl(std::shared_ptr<LvlModel> lvl) {
    if (state_ != InGameState::inited) throw Error("a session plays one level");
    lvl_ = std::move(lvl);
    if (!lvl_->inGame()) throw Error("the level has no board");
    DebugConsole::log("Level " + lvl_->title() + " loaded");
    if (auto versions = D::i<AdaptivityVersionController>()) versions->onLevelLoaded(*lvl_->inGame());
    createBoard();
    initInGameResources();
    initWinConditions();
    // The blocks come last: initWinConditions has by now given the generation its isEnough rule,
    // and the resources and goals exist before anything is generated.
    GridBuilder(*grid_, collapse_->generation()).build();
    setState(InGameState::loaded);
}

void BaseInGameCycleController::createBoard() {
    auto board = SceneNode::create("Grid", node());
    grid_ = board->add<InGameGrid>();
    addElementFactories(board);
    collapse_ = board->add<CollapseSolver>();
    damaging_ = board->add<DamagingManager>();
    board->add<BonusEffects>();
    idle_ = node()->add<IdleTime>();
    idle_->init(this);
    idle_->hintDue.add({this, [this](bool isDue) { isDue ? showHint() : hideHint(); }});
    // Both locks are members and outlive this method; the first effective resume releases them.
    falls_ = collapse_->pause();
    hands_ = input_.lock();
    grid_->setLevel(lvl_->inGame());
    collapse_->init(grid_);
}

void BaseInGameCycleController::initInGameResources() {
    for (auto& model : lvl_->inGame()->gameResourceModels) {
        resources_.push_back(std::make_shared<InGameResource>(model));
        // A changed amount can only lock or unlock input. A restored resource also has the result
        // looked at again, which can take back a preLoss.
        resources_.back()->amountChanged.add({this, &BaseInGameCycleController::lockWhenDecided});
        resources_.back()->restored.add({this, &BaseInGameCycleController::updateGameResult});
    }
}

void BaseInGameCycleController::initWinConditions() {
    for (auto& model : lvl_->inGame()->winConditionModels) {
        auto goal = WinCondition::create(model, grid_);
        // A goal that can't be created stops the loading if it is required; an optional one is
        // left out.
        if (!goal && model->required)
            throw Error("the level has a goal that can't be played: " + model->type);
        if (!goal) continue;
        goal->progressChanged.add({this, &BaseInGameCycleController::lockWhenDecided});
        goals_.push_back(goal);
    }
    // Tells the generation when a block need not be produced for a goal any more. One matching
    // goal that has enough is sufficient; goals for cells don't count, and an unknown block id
    // gives false. The goals are read at the time of the call.
    collapse_->generation().isEnough = [this](int blockId, int onGrid) {
        auto model = grid_->blockBank().getModelById(blockId);
        return model && std::ranges::any_of(goals_, [&](auto& goal) {
                   return !goal->isCell() && goal->isMatchedTarget(model->view) &&
                          goal->isEnoughGenerated(onGrid);
               });
    };
}

void BaseInGameCycleController::startGame() {
    // The session starts with one pause outstanding, which the first resume takes away. Pauses
    // counted before this point are forgotten.
    pauses_ = 1;
    setState(InGameState::started);
    notify(SessionStarted{eventFacts()});
}

void BaseInGameCycleController::pause() {
    // Pauses nest: after two calls it takes two calls of resume to go on, and the locks are taken
    // just by the first. Outside play the call is counted without a change of state.
    if (++pauses_ > 1 || (state_ != InGameState::resumed && state_ != InGameState::paused)) return;
    falls_ = collapse_->pause();
    hands_ = input_.lock();
    setState(InGameState::paused);
}

void BaseInGameCycleController::resume() {
    // Stops at 0, so a resume too many doesn't cancel a later pause.
    pauses_ = std::max(0, pauses_ - 1);
    if (pauses_ || (state_ != InGameState::started && state_ != InGameState::paused)) return;
    falls_.release();
    hands_.release();
    setState(InGameState::resumed);
    // What follows happens once in a session, not after every pause.
    if (!std::exchange(isFirstResume_, false)) return;
    notify(SessionResumed{eventFacts(), lvl_});
    updateGameResult();
    waitForNothingToHappen({idle_, &IdleTime::playWindAnimation});
}

void BaseInGameCycleController::finishGame() {
    // Set before the result changes, so that handlers of the result can already tell a forced end.
    // A preWin becomes a win; unknown and preLoss become a loss.
    isForced_ = result_ != GameResult::win && result_ != GameResult::loss;
    if (isForced_) setResult(result_ == GameResult::preWin ? GameResult::win : GameResult::loss);
    falls_ = collapse_->pause();
    setState(InGameState::finished);
}

BaseInGameCycleController::List<InGameResource> BaseInGameCycleController::currentEndedInGameResources()
    const {
    auto resources = resources_;
    std::erase_if(resources, [](auto& resource) { return !resource->isEnded(); });
    return resources;
}

BaseInGameCycleController::List<WinCondition> BaseInGameCycleController::currentUnexecutedWinConditions()
    const {
    auto goals = goals_;
    std::erase_if(goals, [](auto& goal) { return goal->checkOnWin(); });
    return goals;
}

float BaseInGameCycleController::progress() const {
    float sum = 0;
    int count = 0;
    for (auto& goal : goals_)
        if (goal->winConditionModel->required) ++count, sum += std::clamp(goal->progress(), 0.f, 1.f);
    return count ? sum / float(count) : 1;
}

int BaseInGameCycleController::calcPreWinSteps() const {
    // The scarcest resource decides, and it grants steps only if it counts moves: 7 from moves
    // beside 3 from another kind gives 0, as does an empty list.
    auto fewest = std::ranges::min_element(resources_, {}, &InGameResource::getWinStepCount);
    return fewest != resources_.end() && (*fewest)->isMoves() ? (*fewest)->getWinStepCount() : 0;
}

void BaseInGameCycleController::setWinStepCount(int count) {
    count = std::max(0, count);
    if (std::exchange(winStepCount_, count) == count) return;
    // The moves are brought to the count by their difference: 5 left and a count of 3 changes them
    // by -2.
    for (auto& resource : resources_)
        if (resource->isMoves()) resource->modifyAmount(count - resource->amount());
    winStepCountChangeEventHandler.raise();
}

int BaseInGameCycleController::levelStartID() {
    // Taken at the first call and kept, so later calls give the same id; 0 means not yet taken.
    if (!startId_) startId_ = TimeUtils::getUnixTimeStamp();
    return startId_;
}

void BaseInGameCycleController::confirmActivityFor(double seconds) {
    framesSinceLastActivity_ = 0;
    // The later end wins: with activity up to 10.0, a call for 0 seconds at 9.5 leaves it at 10.0.
    lastActivityTime_ = std::max(lastActivityTime_, Time::now() + seconds);
}

bool BaseInGameCycleController::isSomethingHappening() const {
    // The time must have passed and three frames must have been counted since, so a short gap
    // between two effects isn't taken for rest.
    return Time::now() < lastActivityTime_ || framesSinceLastActivity_ < inactivityFrames;
}

void BaseInGameCycleController::waitForNothingToHappen(Action<> action) {
    // An action that already waits isn't queued again. onFrame runs them in the order of arrival.
    if (!std::ranges::count(waiting_, action)) waiting_.push_back(std::move(action));
}

bool BaseInGameCycleController::isQuiet() const {
    return !isSomethingHappening() && !canSomethingHappen() && grid_->isAllCellPositionsUnlocked();
}

bool BaseInGameCycleController::isAtRest() const {
    // Stricter than isQuiet: waiting actions and goals in flight also hold back the result. The
    // actions themselves need just a quiet board, or they would wait for their own queue to empty.
    return waiting_.empty() && isQuiet() && std::ranges::none_of(goals_, &WinCondition::isFlying);
}

bool BaseInGameCycleController::isUserInterventionAwaiting() const {
    return state_ == InGameState::resumed && result_ == GameResult::unknown && !input_.isLocked();
}

bool BaseInGameCycleController::isAnyResourceEnded() const {
    return unconditionalLose_ ||
           std::ranges::any_of(resources_, [](auto& resource) { return resource->isEnded(); });
}

bool BaseInGameCycleController::areGoalsReached() const {
    // True if no goal is required.
    return std::ranges::all_of(
        goals_, [](auto& goal) { return !goal->winConditionModel->required || goal->checkOnWin(); });
}

bool BaseInGameCycleController::areGoalsDecided() const {
    return std::ranges::all_of(
        goals_, [](auto& goal) { return !goal->winConditionModel->required || goal->isDecided(); });
}

void BaseInGameCycleController::lockWhenDecided() {
    bool isDecided = isAnyResourceEnded() || areGoalsDecided();
    // Input is locked once when the matter is decided and freed when it is open again, for
    // instance after moves were added. Repeated calls in between change nothing.
    if (isDecided != bool(decided_)) decided_ = isDecided ? input_.lock() : Lock();
}

void BaseInGameCycleController::goToLose() {
    // Must come first: it makes isAnyResourceEnded true, without which updateGameResult would turn
    // the preLoss back into unknown while resources are left.
    unconditionalLose_ = true;
    lockWhenDecided();
    setResult(GameResult::preLoss);
}

void BaseInGameCycleController::onFrame() {
    if (state_ != InGameState::resumed) return;
    // Restarts the count in each frame of a collapse. That frame itself then counts as 1, so the
    // board can be inactive from the second frame after it, when the count reaches 3.
    if (collapse_->isCollapsing()) confirmActivityFor(0);
    if (Time::now() >= lastActivityTime_) ++framesSinceLastActivity_;
    countTime();
    if (!waiting_.empty() && isQuiet()) {
        auto action = waiting_.front();
        // Taken out before it runs, so the action may queue itself again. One runs per frame,
        // since it may stir the board and quiet has to be checked anew.
        waiting_.pop_front();
        guarded([&] { action(); });
    }
    bool isResting = isAtRest();
    // Acts on the change from moving to resting, not in every frame of rest; otherwise
    // onBoardAtRest and startStep would repeat while the player thinks.
    if (isResting && !std::exchange(wasAtRest_, true)) {
        updateGameResult();
        if (result_ == GameResult::unknown) {
            onBoardAtRest();
            startStep.raise();
        }
    }
    wasAtRest_ = isResting;
    idle_->count(isResting && isUserInterventionAwaiting());
}

// Levels against the clock lose their seconds one by one.
void BaseInGameCycleController::countTime() {
    timeSpent_ += result_ == GameResult::unknown && !clock_.isLocked() ? Time::delta() : 0;
    // Whole seconds are taken off and the rest is kept: 2.3 costs two seconds and leaves 0.3.
    for (; timeSpent_ >= 1; --timeSpent_)
        for (auto& resource : resources_)
            if (resource->isSeconds() && !resource->isEnded()) {
                resource->modifyAmount(-1);
                wasAtRest_ = wasAtRest_ && !resource->isEnded(); // so that the result is looked at again
            }
}

void BaseInGameCycleController::finishStep(UserIntervention what, bool isCombo) {
    lastIntervention_ = what;
    wasCombo_ = isCombo;
    confirmActivityFor(0.1);
    // Other interventions are announced as well but cost no move. The moves are taken off before
    // the events, so handlers see what is left.
    if (what == UserIntervention::gridModification) {
        ++currentStep_;
        for (auto& resource : resources_)
            if (resource->isMoves()) resource->modifyAmount(-1);
    }
    finishStepEvent.raise(what);
    if (what == UserIntervention::gridModification && result_ == GameResult::unknown) moveFinished.raise();
    notify(StepFinished{eventFacts(), lvl_, moves_++});
}

void BaseInGameCycleController::updateGameResult() {
    // Resources that were filled up reopen the game. The method then goes on with the result
    // unknown, so the goals are checked in the same call.
    if (result_ == GameResult::preLoss && !isAnyResourceEnded()) {
        wasAtRest_ = false; // the player goes on
        setResult(GameResult::unknown);
    }
    if (result_ == GameResult::preWin) {
        // Called at each new rest during the show; the win follows at the first rest at which
        // startPreWin has nothing more to start.
        if (isAtRest() && !startPreWin()) setResult(GameResult::win);
        return;
    }
    if (result_ != GameResult::unknown) return;
    if (areGoalsReached()) {
        // Reached goals shut out the loss even while the board still moves, so an ended resource
        // can't spoil a win with the last move.
        if (!isAtRest()) return;
        setResult(GameResult::preWin);
        wasAtRest_ = false;
    } else if (isAnyResourceEnded() && isAtRest()) {
        ++preloseCount_;
        setResult(GameResult::preLoss);
    }
}

SessionEvent BaseInGameCycleController::eventFacts() const { return {lvl_->id, lvl_->calcLvlNumber()}; }

}
