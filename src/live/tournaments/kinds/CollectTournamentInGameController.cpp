#include "live/tournaments/kinds/CollectTournamentInGameController.h"

#include "engine/scene/SceneNode.h"
#include "live/events/framework/BurstWatcher.h"

namespace game {

void CollectTournamentInGameController::onLevelBegins() {
    auto watcher = session()->node()->add<BurstWatcher>();
    watcher->wants = [target = target_](const std::string& view) { return view == target; };
    watcher->burst.add({this, &CollectTournamentInGameController::onBurst});
}

void CollectTournamentInGameController::onBurst(Ref<Block> block) {
    if (!countsNow()) return;
    ++scores;
    scoreAdded.raise(block->cellPosition);
}

}
