/*
 * Queues a rule's turns behind whatever else uses the board, holding input while each waits and
 * acts. The work starts from the moveFinished event.
 */
#include "level/board/RestRule.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"

namespace game {

void RestRule::build(const InGameModel&) {
    auto session = S::di<AbstractInGameCycleController>();
    session->moveFinished.add({this, &RestRule::wake});
    // A spare() lasts until the next step starts.
    session->startStep.add({this, [this] { isSpared_ = false; }});
}

void RestRule::wake() {
    for (int turn = 0; isAwake() && turn < turns(); ++turn) startSteplet(takeTurn());
}

Steplet RestRule::takeTurn() {
    auto session = S::di<AbstractInGameCycleController>();
    Lock input = session->lockInput();
    co_yield session->turn();
    // Asked after the wait, because earlier turns may have decided the game meanwhile.
    if (isSpared_ || session->currentGameResult() != GameResult::unknown || session->areGoalsDecided())
        co_return;
    double seconds = act();
    if (seconds <= 0) co_return;
    session->confirmActivityFor(seconds);
    co_yield Seconds{seconds};
}

}
