/*
 * Counts levels won in a row, up to the number of stages. onFirstMove has to come before
 * onLevelWon or onLevelLost: it takes the stored streak into tempProgress, and the end of the
 * level decides whether it is written back. The island reads animTempProgress and
 * levelStatusParameter to show the change.
 */
#include "live/events/streak/StreakEvent.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "live/Events.h"

namespace game {

DESCRIBE(StreakEvent) { d.base<RuxaBaseSinglePlayerEvent>(); }

void StreakEvent::init() {
    RuxaBaseSinglePlayerEvent::init();
    initBoosts();
    // Comes last, so that whoever finds the event by the registry finds its stages too.
    registerSelf();
}

void StreakEvent::registerSelf() { ComponentProvider::registerComponent<StreakEvent>(this); }

void StreakEvent::initBoosts() {
    auto models = D::i<AbstractGEManager>()->getModelManager();
    for (auto& stage : runParameters().toJson("productNames").childs())
        stages_.push_back({stage["boost"].value(), models->getModel<ProductModel>(stage["product"].value())});
}

std::vector<std::string> StreakEvent::whyIsNotReadyLog() const {
    auto missing = RuxaBaseSinglePlayerEvent::whyIsNotReadyLog();
    if (stages_.empty()) missing.push_back("It has no stages.");
    return missing;
}

bool StreakEvent::startNewEvent() {
    tempProgress = levelStatusParameter = animTempProgress = 0;
    setIntUserDataValue(bestKey, 0);
    return RuxaBaseSinglePlayerEvent::startNewEvent();
}

std::vector<std::string> StreakEvent::runPrefs() const {
    auto prefs = RuxaBaseSinglePlayerEvent::runPrefs();
    prefs.push_back(key(bestKey));
    return prefs;
}

std::shared_ptr<ProductModel> StreakEvent::getProduct(int stage) const {
    return stage >= 0 && stage < maxProgress() ? stages_[size_t(stage)].product : nullptr;
}

void StreakEvent::onFirstMove() {
    tempProgress = std::clamp(levelsProgress(), 0, maxProgress());
    // The stored streak is gone from here on, so a level that is never finished costs it; a win
    // stores it again.
    setLevelsProgress(0);
}

void StreakEvent::onLevelWon() {
    animTempProgress = tempProgress;
    // Asked before the streak grows. With three stages, a win at 2 gives 1 and a streak of 3; the
    // next win gives 0, as no kite is left to rise.
    levelStatusParameter = tempProgress < maxProgress();
    tempProgress = std::min(tempProgress + 1, maxProgress());
    setLevelsProgress(tempProgress);
    setIntUserDataValue(bestKey, std::max(doneInRun(), tempProgress));
    notify(StreakStage{name(), tempProgress});
}

void StreakEvent::onLevelLost() {
    // Without a streak nothing falls, so there is nothing to show. The stored value is 0 already
    // since the first move.
    if (tempProgress > 0) {
        levelStatusParameter = -1;
        animTempProgress = tempProgress;
    }
    tempProgress = 0;
    notify(StreakStage{name(), 0});
}

}
