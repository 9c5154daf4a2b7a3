/*
 * Forwards the whole session interface to another session, held from loadLvl() to unloadLvl().
 * Commands check for that session and do nothing without it, while questions go through ask(),
 * which has an empty value ready. Events take the other way: relay() subscribes to one of the
 * session's events and raises the proxy's own event of the same member, so listeners can subscribe
 * to the proxy before a level is loaded. The locks in relays_ undo these subscriptions.
 */
#include "level/spare/ProxyInGameCycleController.h"

namespace game {

using Session = AbstractInGameCycleController;

DESCRIBE(ProxyInGameCycleController) {
    d.base<AbstractInGameCycleController>();
    d.field("shuffleInGameCycleController", &ProxyInGameCycleController::shuffleInGameCycleController);
}

void ProxyInGameCycleController::loadLvl(std::shared_ptr<LvlModel> lvl) {
    // A second load must drop the old relays first, or each event of the same session would be
    // passed on twice.
    unloadLvl();
    currentInGameCycleController_ = shuffleInGameCycleController;
    // With no session named the level is dropped, and the proxy stays empty.
    if (!currentInGameCycleController_) return;
    // The relays stand before the session's loadLvl(), so that events raised while it loads reach
    // the proxy's listeners too.
    relay(&Session::currentGameResultChangeEventHandler);
    relay(&Session::currentInGameStateChangeEventHandler);
    relay(&Session::startStep);
    relay(&Session::finishStepEvent);
    relay(&Session::moveFinished);
    relay(&Session::winStepCountChangeEventHandler);
    relay(&Session::actionSequenceStarted);
    currentInGameCycleController_->loadLvl(std::move(lvl));
}

void ProxyInGameCycleController::unloadLvl() {
    // Each lock keeps its own reference to the session, so unsubscribing doesn't depend on the
    // member cleared next.
    relays_.clear();
    currentInGameCycleController_ = nullptr;
}

// `event` points to a member of the base class, so the same pointer picks the event in the session
// and its counterpart here. An event missing from the list in loadLvl() isn't passed on.
template<class... Args> void ProxyInGameCycleController::relay(Event<Args...> Session::*event) {
    auto session = currentInGameCycleController_;
    Action<Args...> pass(this, [this, event](const Args&... args) { (this->*event).raise(args...); });
    (session.get()->*event).add(pass);
    // Removal needs the same `pass` that was added, hence the copy in the lock. The session is
    // checked because it may have ended before its relays do.
    relays_.push_back(Lock([session, event, pass] {
        if (session) (session.get()->*event).remove(pass);
    }));
}

template<class T> T ProxyInGameCycleController::ask(T (Session::*question)() const) const {
    // Static because T may be a reference, which must still be valid after the return. Without a
    // session currentStep() gives 0, progress() 0 and grid() a null Ref.
    static const std::decay_t<T> none{};
    if (currentInGameCycleController_) return (currentInGameCycleController_.get()->*question)();
    return none;
}

void ProxyInGameCycleController::startGame() {
    if (currentInGameCycleController_) currentInGameCycleController_->startGame();
}
void ProxyInGameCycleController::resume() {
    if (currentInGameCycleController_) currentInGameCycleController_->resume();
}
// A pause isn't remembered: one that comes before loadLvl() has no effect on the session loaded
// later.
void ProxyInGameCycleController::pause() {
    if (currentInGameCycleController_) currentInGameCycleController_->pause();
}
void ProxyInGameCycleController::finishGame() {
    if (currentInGameCycleController_) currentInGameCycleController_->finishGame();
}
void ProxyInGameCycleController::confirmActivityFor(double seconds) {
    if (currentInGameCycleController_) currentInGameCycleController_->confirmActivityFor(seconds);
}
// Without a session the action is dropped, not run, so what depends on it must wait until a level
// is loaded.
void ProxyInGameCycleController::waitForNothingToHappen(Action<> action) {
    if (currentInGameCycleController_)
        currentInGameCycleController_->waitForNothingToHappen(std::move(action));
}
// The lock belongs to the session of this moment. One taken before loadLvl() is empty and doesn't
// hold the input of the session that follows.
Lock ProxyInGameCycleController::lockInput() {
    return currentInGameCycleController_ ? currentInGameCycleController_->lockInput() : Lock();
}

InGameState ProxyInGameCycleController::currentInGameState() const {
    return ask(&Session::currentInGameState);
}
GameResult ProxyInGameCycleController::currentGameResult() const { return ask(&Session::currentGameResult); }
// The reference leads into the session or to the empty value of ask(); fetch it again after
// another loadLvl() or unloadLvl().
const std::shared_ptr<LvlModel>& ProxyInGameCycleController::currentLvl() const {
    return ask(&Session::currentLvl);
}
const Session::List<InGameResource>& ProxyInGameCycleController::currentInGameResources() const {
    return ask(&Session::currentInGameResources);
}
const Session::List<WinCondition>& ProxyInGameCycleController::currentWinConditions() const {
    return ask(&Session::currentWinConditions);
}
Session::List<InGameResource> ProxyInGameCycleController::currentEndedInGameResources() const {
    return ask(&Session::currentEndedInGameResources);
}
Session::List<WinCondition> ProxyInGameCycleController::currentUnexecutedWinConditions() const {
    return ask(&Session::currentUnexecutedWinConditions);
}
int ProxyInGameCycleController::currentStep() const { return ask(&Session::currentStep); }
int ProxyInGameCycleController::preloseCount() const { return ask(&Session::preloseCount); }
bool ProxyInGameCycleController::forcedInGameResult() const { return ask(&Session::forcedInGameResult); }
float ProxyInGameCycleController::progress() const { return ask(&Session::progress); }
bool ProxyInGameCycleController::areGoalsDecided() const { return ask(&Session::areGoalsDecided); }
UserIntervention ProxyInGameCycleController::lastUserInterventionType() const {
    return ask(&Session::lastUserInterventionType);
}
bool ProxyInGameCycleController::isLastUserInterventionContainsCombo() const {
    return ask(&Session::isLastUserInterventionContainsCombo);
}
// Comes from the session alone: setWinStepCount() on the proxy changes nothing that is read here.
int ProxyInGameCycleController::winStepCount() const { return ask(&Session::winStepCount); }
int ProxyInGameCycleController::calcPreWinSteps() const { return ask(&Session::calcPreWinSteps); }
const Ref<InGameGrid>& ProxyInGameCycleController::grid() const { return ask(&Session::grid); }
const Ref<CollapseSolver>& ProxyInGameCycleController::collapseSolver() const {
    return ask(&Session::collapseSolver);
}
const Ref<DamagingManager>& ProxyInGameCycleController::damagingManager() const {
    return ask(&Session::damagingManager);
}
const Ref<GridInputController>& ProxyInGameCycleController::gridInputController() const {
    return ask(&Session::gridInputController);
}
// False without a session, so whoever polls sees a board at rest, although
// waitForNothingToHappen() wouldn't run its action then.
bool ProxyInGameCycleController::isSomethingHappening() const { return ask(&Session::isSomethingHappening); }
bool ProxyInGameCycleController::canSomethingHappen() const { return ask(&Session::canSomethingHappen); }
bool ProxyInGameCycleController::isUserInterventionAwaiting() const {
    return ask(&Session::isUserInterventionAwaiting);
}

}
