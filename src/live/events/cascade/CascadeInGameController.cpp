/*
 * Gathers the bursts of a level in the event's levelBursts and reports how the level ended.
 * Activation empties the map and sets up the listeners; a win hands the map to collectLevel(), a
 * loss or a leave goes to loseLevel().
 */
#include "live/events/cascade/CascadeInGameController.h"

namespace game {

DESCRIBE(CascadeInGameController) { d.base<Scriptlet>(); }

void CascadeInGameController::onActivateEvent() {
    eventController()->levelBursts.clear();
    listen<LevelStarted>({this, [this](const LevelStarted&) { isStarted_ = true; }});
    listen<LevelWon>({this, &CascadeInGameController::onWon});
    listen<LevelLost>({this, [this](const LevelLost& event) {
                           if (event.isMainSeason) eventController()->loseLevel();
                       }});
    listen<LevelLeft>({this, &CascadeInGameController::onLeft});
    auto watcher = node()->add<BurstWatcher>();
    // The target is asked for at each call and not kept, since targets() points into a vector that
    // takeSettings() fills anew.
    watcher->wants = [event = eventController()](const std::string& view) {
        auto* target = event ? event->targets() : nullptr;
        return target && target->counts(view);
    };
    watcher->burst.add({this, &CascadeInGameController::onBurst});
}

void CascadeInGameController::onBurst(const Ref<Block>& block) {
    if (!eventController()->isFinished()) ++eventController()->levelBursts[block->blockModel->view];
}

void CascadeInGameController::onWon(const LevelWon& event) {
    // The exchange empties the map as it hands it over, so the same bursts can't be counted twice.
    if (event.isMainSeason)
        eventController()->collectLevel(std::exchange(eventController()->levelBursts, {}));
}

// Who leaves before the first move has just had a look.
void CascadeInGameController::onLeft(const LevelLeft& event) {
    if (isStarted_ && event.isMainSeason) eventController()->loseLevel();
}

}
