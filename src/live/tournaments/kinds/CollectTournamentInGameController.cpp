#include "live/tournaments/kinds/CollectTournamentInGameController.h"

#include "engine/scene/SceneNode.h"
#include "live/events/framework/BurstWatcher.h"

namespace game {

void CollectTournamentInGameController::onLevelBegins() {
    auto watcher = session()->node()->add<BurstWatcher>();
    watcher->wants = [target = target_](const std::string& view) { return view == target; };
    watcher->burst.add({this, &CollectTournamentInGameController::onBurst});
}

<<<<<<< HEAD
void CollectTournamentInGameController::onBurst(Ref<Block> block) {
    if (!countsNow()) return;
=======
void CollectTournamentInGameController::onCreateBlock(const Ref<Block>& block) {
    if (block->blockModel->view != target_) return;
    Action<Ref<Block>, bool> onDestroy{this, &CollectTournamentInGameController::onBlockDestroy};
    block->destroyEventHandler.remove(onDestroy);
    block->destroyEventHandler.add(onDestroy);
}

void CollectTournamentInGameController::onBlockDestroy(const Ref<Block>& block, bool) {
>>>>>>> next
    ++scores;
    scoreAdded.raise(block->cellPosition);
}

}
