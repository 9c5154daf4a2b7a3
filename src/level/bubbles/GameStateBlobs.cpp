#include "level/bubbles/GameStateBlobs.h"

#include "level/goals/InGameResource.h"

namespace game {

DESCRIBE(StepsBlobController) {
    d.base<BlobController>();
    d.field("StepCount", &StepsBlobController::stepCount);
}
DESCRIBE(PreWinBlobController) { d.base<BlobController>(); }
DESCRIBE(ShuffleComboBlobController) {
    d.base<BlobController>();
    d.field("delay", &ShuffleComboBlobController::delay);
}
DESCRIBE(ConcreteGameResultBlobController) {
    d.base<BlobController>();
    d.field("availableCurrentInGameState", &ConcreteGameResultBlobController::availableCurrentInGameState);
    d.field("availableCurrentGameResult", &ConcreteGameResultBlobController::availableCurrentGameResult);
}
DESCRIBE(ConcreteInGameStateBlobController) {
    d.base<BlobController>();
    d.field("availablePrevInGameStates", &ConcreteInGameStateBlobController::availablePrevInGameStates);
    d.field("availableCurrentInGameState", &ConcreteInGameStateBlobController::availableCurrentInGameState);
}

void StepsBlobController::registerSession(const Ref<AbstractInGameCycleController>& session) {
    session->startStep.add({this, &StepsBlobController::onStartStep});
}

void StepsBlobController::onStartStep() {
    auto* moves = InGameResource::movesOf(session()->currentInGameResources());
    bool areFew = moves && moves->amount() <= stepCount;
    if (areFew && !std::exchange(isShown_, areFew)) externalDisplay();
    isShown_ = areFew;
}

void PreWinBlobController::registerSession(const Ref<AbstractInGameCycleController>& session) {
    session->currentGameResultChangeEventHandler.add({this, [this](GameResult, GameResult result) {
                                                          if (result == GameResult::preWin) externalDisplay();
                                                      }});
}

void ShuffleComboBlobController::registerSession(const Ref<AbstractInGameCycleController>& session) {
    session->finishStepEvent.add({this, &ShuffleComboBlobController::onFinishStep});
}

void ShuffleComboBlobController::onFinishStep(UserIntervention what) {
    if (what != UserIntervention::gridModification || !session()->isLastUserInterventionContainsCombo())
        return;
    request_.cancel();
    request_ = Tween::call(node(), delay, {this, &ShuffleComboBlobController::ask});
}

void ShuffleComboBlobController::ask() {
    if (session()->currentInGameState() == InGameState::resumed &&
        session()->currentGameResult() == GameResult::unknown)
        externalDisplay();
}

void ConcreteGameResultBlobController::registerSession(const Ref<AbstractInGameCycleController>& session) {
    auto onChange = [this](GameResult, GameResult now) {
        if (std::ranges::count(availableCurrentInGameState, this->session()->currentInGameState()) &&
            std::ranges::count(availableCurrentGameResult, now))
            externalDisplay();
    };
    session->currentGameResultChangeEventHandler.add({this, onChange});
}

void ConcreteInGameStateBlobController::registerSession(const Ref<AbstractInGameCycleController>& session) {
    auto onChange = [this](InGameState before, InGameState now) {
        if (std::ranges::count(availablePrevInGameStates, before) &&
            std::ranges::count(availableCurrentInGameState, now))
            externalDisplay();
    };
    session->currentInGameStateChangeEventHandler.add({this, onChange});
}

}
