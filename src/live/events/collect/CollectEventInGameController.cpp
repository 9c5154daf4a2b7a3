/*
 * Counts the bursts of one level by view in the event's temporaryCollectedData, and has
 * collectLevel book them when a level of the main season is won.
 */
#include "live/events/collect/CollectEventInGameController.h"

namespace game {

DESCRIBE(CollectEventInGameController) { d.base<Scriptlet>(); }

void CollectEventInGameController::onActivateEvent() {
    // loseLevel here leaves the counts of a lost level alone; they go now, before the next count
    // begins.
    eventController()->temporaryCollectedData.clear();
    listen<LevelWon>({this, &CollectEventInGameController::onWon});
    listen<LevelLost>({this, &CollectEventInGameController::onLost});
    auto watcher = node()->add<BurstWatcher>();
    watcher->wants = [event = eventController()](const std::string& view) {
        return event && std::ranges::find(event->collectedData(), view, &CollectedElementInfo::view) !=
                            event->collectedData().end();
    };
    watcher->burst.add({this, &CollectEventInGameController::onBurst});
}

void CollectEventInGameController::onBurst(const Ref<Block>& block) {
    if (eventController()->isFinished()) return;
    // Counted before collected is raised, so its listeners already read the new amount.
    ++eventController()->temporaryCollectedData[block->blockModel->view];
    collected.raise(block);
}

void CollectEventInGameController::winLevel(const LevelWon& event) {
    if (event.isMainSeason) eventController()->collectLevel();
}

}
