#include "level/session/BaseInGameStateObserverElement.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(BaseInGameStateObserverElement) { d.base<Scriptlet>(); }

void BaseInGameStateObserverElement::onEnable() { startSteplet(bind()); }

Steplet BaseInGameStateObserverElement::bind() {
    using This = BaseInGameStateObserverElement;
    for (;;) {
        while (!(inGameCycleController = S::DI<BaseInGameCycleController>())) co_yield nullptr;
        inGameCycleController->CurrentInGameStateChangeEventHandler.add({this, &This::onStateChanged});
        inGameCycleController->CurrentGameResultChangeEventHandler.add({this, &This::onResultChanged});
        replay();
        while (inGameCycleController) co_yield nullptr;
    }
}

void BaseInGameStateObserverElement::onDisable() {
    if (!inGameCycleController) return;
    using This = BaseInGameStateObserverElement;
    inGameCycleController->CurrentInGameStateChangeEventHandler.remove({this, &This::onStateChanged});
    inGameCycleController->CurrentGameResultChangeEventHandler.remove({this, &This::onResultChanged});
    for (auto& goal : inGameCycleController->CurrentWinConditions())
        goal->ProgressChanged.remove({this, &This::onGoalProgress});
}

void BaseInGameStateObserverElement::replay() {
    GameResult result = inGameCycleController->CurrentGameResult();
    if (result == GameResult::win) OnPreWin();
    if (result == GameResult::loss) OnPreLose();
    onResultChanged(GameResult::unknown, result);

    InGameState state = inGameCycleController->CurrentInGameState();
    if (state > InGameState::inited) Inited();
    if (state > InGameState::loaded) onStateChanged(InGameState::inited, InGameState::loaded);
    if (state == InGameState::resumed) Paused();
    onStateChanged(InGameState::notInited, state);
}

void BaseInGameStateObserverElement::onStateChanged(InGameState, InGameState now) {
    switch (now) {
    case InGameState::notInited:
        return;
    case InGameState::inited:
        return Inited();
    case InGameState::loaded:
        for (auto& goal : inGameCycleController->CurrentWinConditions())
            goal->ProgressChanged.add({this, &BaseInGameStateObserverElement::onGoalProgress});
        return Loaded();
    case InGameState::started:
        return Started();
    case InGameState::resumed:
        return Resumed();
    case InGameState::paused:
        return Paused();
    case InGameState::finished:
        return Finished();
    }
}

void BaseInGameStateObserverElement::onResultChanged(GameResult, GameResult now) {
    switch (now) {
    case GameResult::unknown:
        return;
    case GameResult::preWin:
        return OnPreWin();
    case GameResult::win:
        return OnGameWin();
    case GameResult::preLoss:
        return OnPreLose();
    case GameResult::loss:
        return OnGameLoss();
    }
}

void BaseInGameStateObserverElement::onGoalProgress() {
    bool areReached = inGameCycleController->areGoalsReached();
    if (!std::exchange(areTargetsCompleted_, areReached) && areReached) OnTargetCompleted();
}

}
