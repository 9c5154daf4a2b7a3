/*
 * Turns changes in the session into requests for a bubble. Each class hooks its own condition to a
 * session event in registerSession() and calls externalDisplay() once that holds; the base class
 * takes over from there. Three of them ask within the event. The combo bubble waits on a Tween and
 * the state bubble in a Steplet, so the level may have moved on by the time they ask.
 */
#include "level/bubbles/GameStateBlobs.h"

#include "core/registry/ComponentProvider.h"
#include "level/goals/InGameResource.h"
#include "level/session/IGameSceneLoader.h"

namespace game {

DESCRIBE(StepsBlobController) {
    d.base<BlobController>();
    d.field("StepCount", &StepsBlobController::stepCount);
}
DESCRIBE(PreWinBlobController) {
    d.base<BlobController>();
    d.field("blobShowDelay", &PreWinBlobController::blobShowDelay);
}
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
    d.field("waitForSceneLoader", &ConcreteInGameStateBlobController::waitForSceneLoader);
}

void StepsBlobController::registerSession(const Ref<AbstractInGameCycleController>& session) {
    session->startStep.add({this, &StepsBlobController::onStartStep});
}

void StepsBlobController::onStartStep() {
    // Without a moves resource areFew stays false and no bubble comes.
    auto* moves = InGameResource::movesOf(session()->currentInGameResources());
    bool areFew = moves && moves->amount() <= stepCount;
    // Asks on the way down only. With stepCount 3, moves of 4, 3, 2 ask at 3; after a rise to 6
    // the next line clears isShown_, and the next 3 asks again.
    if (areFew && !std::exchange(isShown_, areFew)) externalDisplay();
    isShown_ = areFew;
}

void PreWinBlobController::registerSession(const Ref<AbstractInGameCycleController>& session) {
    session->currentGameResultChangeEventHandler.add({this, [this](GameResult, GameResult result) {
                                                          if (result == GameResult::preWin) externalDisplay();
                                                      }});
}

// The queue waits meanwhile.
bool PreWinBlobController::displayBlob() {
    if (blobShowDelay <= 0) return BlobController::displayBlob();
    // True is returned before there is a bubble, which keeps the turn. If none can be made in the
    // end, blobDestroyedEvent is raised by hand, since after a true the queue moves on only at
    // that event.
    Tween::call(node(), blobShowDelay, {this, [this] {
                                            if (!BlobController::displayBlob())
                                                blobDestroyedEvent.raise(this);
                                        }});
    return true;
}

void ShuffleComboBlobController::registerSession(const Ref<AbstractInGameCycleController>& session) {
    session->finishStepEvent.add({this, &ShuffleComboBlobController::onFinishStep});
}

void ShuffleComboBlobController::onFinishStep(UserIntervention what) {
    if (what != UserIntervention::gridModification || !session()->isLastUserInterventionContainsCombo())
        return;
    // A second combo within the delay starts it over, so two in quick succession ask once.
    request_.cancel();
    request_ = Tween::call(node(), delay, {this, &ShuffleComboBlobController::ask});
}

void ShuffleComboBlobController::ask() {
    // The level may have been paused or decided during the delay; the request then lapses.
    if (session()->currentInGameState() == InGameState::resumed &&
        session()->currentGameResult() == GameResult::unknown)
        externalDisplay();
}

void ConcreteGameResultBlobController::registerSession(const Ref<AbstractInGameCycleController>& session) {
    auto onChange = [this](GameResult, GameResult now) {
        // Tested when the result changes, not when the state does. Both lists must hold the
        // present values, so an empty list keeps the bubble away. The parameter hides session(),
        // hence this->.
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
            startSteplet(ask());
    };
    session->currentInGameStateChangeEventHandler.add({this, onChange});
}

Steplet ConcreteInGameStateBlobController::ask() {
    // Without the flag or without a loader the request goes out at once.
    auto scenes = D::i<IGameSceneLoader>();
    while (waitForSceneLoader && scenes && scenes->isLoading()) co_yield nullptr;
    externalDisplay();
}

}
