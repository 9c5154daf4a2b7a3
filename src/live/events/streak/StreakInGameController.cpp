/*
 * Passes the level's events on to the StreakEvent and lends the level one boost for each stage
 * reached. Lending runs as a steplet beside the events, because the booster queue may not be there
 * yet. The first move ends the time for lending and makes leaving count as a loss.
 */
#include "live/events/streak/StreakInGameController.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/boosts/StartBoostersQueueController.h"
#include "live/Events.h"

namespace game {

DESCRIBE(StreakInGameController) { d.base<Scriptlet>(); }

void StreakInGameController::onActivateEvent() {
    listen<LevelStarted>({this, &StreakInGameController::onStarted});
    listen<LevelWon>({this, [this](const LevelWon&) { eventController()->onLevelWon(); }});
    listen<LevelLost>({this, [this](const LevelLost&) { eventController()->onLevelLost(); }});
    listen<LevelLeft>({this, &StreakInGameController::onLeft});
    startSteplet(lendBoosts());
}

Steplet StreakInGameController::lendBoosts() {
    while (!S::di<StartBoostersQueueController>()) co_yield nullptr;
    // Too late after the first move: onFirstMove has set the stored streak to 0 by then.
    if (isStarted_) co_return;
    std::vector<StartBoostersQueueController::BoostUsingSettings> boosts;
    // A streak of 2 lends the boosts of stages 0 and 1; a stage whose boost isn't found is passed
    // over.
    int kites = std::clamp(eventController()->levelsProgress(), 0, eventController()->maxProgress());
    for (int i = 0; i < kites; ++i)
        if (auto boost = S::di<BoostSwitcher>()->boostFor(eventController()->stages()[size_t(i)].boost))
            boosts.push_back({.boost = boost, .weight = 10, .isLent = true});
    if (kites > 0) notify(StreakRewardCollected{eventController()->name(), kites});
    S::di<StartBoostersQueueController>()->addBoostsToQueue(std::move(boosts));
}

void StreakInGameController::onStarted(const LevelStarted&) {
    isStarted_ = true;
    eventController()->onFirstMove();
}

// Who leaves before the first move has just had a look.
void StreakInGameController::onLeft(const LevelLeft&) {
    if (isStarted_) eventController()->onLevelLost();
}

}
