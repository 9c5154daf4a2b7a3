/*
 * Turns the events of a session into virtual calls for its subclasses. A steplet waits for a
 * session, subscribes, replays the past and then watches until the session is gone, to begin again
 * with the next. Replayed and live changes go through the same two switches, so subclasses needn't
 * tell them apart.
 */
#include "level/session/BaseInGameStateObserverElement.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(BaseInGameStateObserverElement) { d.base<Scriptlet>(); }

void BaseInGameStateObserverElement::onEnable() { startSteplet(bind()); }

Steplet BaseInGameStateObserverElement::bind() {
    using This = BaseInGameStateObserverElement;
    for (;;) {
        while (!(inGameCycleController = S::di<BaseInGameCycleController>())) co_yield nullptr;
        inGameCycleController->currentInGameStateChangeEventHandler.add({this, &This::onStateChanged});
        inGameCycleController->currentGameResultChangeEventHandler.add({this, &This::onResultChanged});
        // Follows the subscription without a yield between, so no frame passes in which a change
        // could be missed.
        replay();
        while (inGameCycleController) co_yield nullptr;
    }
}

void BaseInGameStateObserverElement::onDisable() {
    if (!inGameCycleController) return;
    using This = BaseInGameStateObserverElement;
    inGameCycleController->currentInGameStateChangeEventHandler.remove({this, &This::onStateChanged});
    inGameCycleController->currentGameResultChangeEventHandler.remove({this, &This::onResultChanged});
    // These were added when the session was loaded, apart from the two handlers above.
    for (auto& goal : inGameCycleController->currentWinConditions())
        goal->progressChanged.remove({this, &This::onGoalProgress});
}

void BaseInGameStateObserverElement::replay() {
    GameResult result = inGameCycleController->currentGameResult();
    // The stored result has already moved past preWin or preLoss, so that earlier step is made up
    // for first.
    if (result == GameResult::win) onPreWin();
    if (result == GameResult::loss) onPreLose();
    onResultChanged(GameResult::unknown, result);

    InGameState state = inGameCycleController->currentInGameState();
    // The comparisons rely on the order in which the states are declared. For a resumed session
    // the calls are inited, loaded, paused, resumed; for one just loaded they are inited and
    // loaded.
    if (state > InGameState::inited) inited();
    if (state > InGameState::loaded) onStateChanged(InGameState::inited, InGameState::loaded);
    if (state == InGameState::resumed) paused();
    onStateChanged(InGameState::notInited, state);
}

void BaseInGameStateObserverElement::onStateChanged(InGameState, InGameState now) {
    switch (now) {
    case InGameState::notInited:
        return;
    case InGameState::inited:
        return inited();
    case InGameState::loaded:
        // The goals exist from this state on, so they can't be subscribed to earlier. A late
        // observer gets here through replay.
        for (auto& goal : inGameCycleController->currentWinConditions())
            goal->progressChanged.add({this, &BaseInGameStateObserverElement::onGoalProgress});
        return loaded();
    case InGameState::started:
        return started();
    case InGameState::resumed:
        return resumed();
    case InGameState::paused:
        return paused();
    case InGameState::finished:
        return finished();
    }
}

void BaseInGameStateObserverElement::onResultChanged(GameResult, GameResult now) {
    switch (now) {
    case GameResult::unknown:
        return;
    case GameResult::preWin:
        return onPreWin();
    case GameResult::win:
        return onGameWin();
    case GameResult::preLoss:
        return onPreLose();
    case GameResult::loss:
        return onGameLoss();
    }
}

void BaseInGameStateObserverElement::onGoalProgress() {
    bool areReached = inGameCycleController->areGoalsReached();
    // Reports the change from open to reached, once. If a goal falls back and is reached again, it
    // reports again.
    if (!std::exchange(areTargetsCompleted_, areReached) && areReached) onTargetCompleted();
}

}
