/*
 * Turns each burst of a target block into a point. listen() waits for SessionResumed, watch() then
 * hangs a BurstWatcher on the session's node, and onBurst() raises scores before scoreAdded tells
 * where it happened.
 */
#include "live/tournaments/kinds/CollectTournamentInGameController.h"

#include "core/eventbus/GameEvents.h"
#include "engine/scene/SceneNode.h"
#include "live/events/framework/BurstWatcher.h"

namespace game {

void CollectTournamentInGameController::listen() {
    FMTournamentInGameController::listen();
    subscribe<SessionResumed>({this, &CollectTournamentInGameController::watch});
}

// Also before the server has told that the tournament still runs.
void CollectTournamentInGameController::watch(const SessionResumed&) {
    auto watcher = session()->node()->add<BurstWatcher>();
    // The lambda holds its own copy of the view.
    watcher->wants = [target = target_](const std::string& view) { return view == target; };
    watcher->burst.add({this, &CollectTournamentInGameController::onBurst});
}

void CollectTournamentInGameController::onBurst(Ref<Block> block) {
    ++scores;
    scoreAdded.raise(block->cellPosition);
}

}
