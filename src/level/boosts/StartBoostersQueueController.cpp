/*
 * Queues boosts and uses them one after another when the level has come to rest. The first
 * startStep event starts useAll, which waits with the input locked, then activates each boost
 * through the BoostSwitcher and lets it finish before the next. That event is heard once, so a
 * queue that is empty by then is not started.
 */
#include "level/boosts/StartBoostersQueueController.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/bubbles/BlobManager.h"

namespace game {

DESCRIBE(StartBoostersQueueController) {
    d.base<Scriptlet>();
    d.field("boostUsingStartDelay", &StartBoostersQueueController::boostUsingStartDelay);
    d.field("delay", &StartBoostersQueueController::delay);
}

void StartBoostersQueueController::onCreate() {
    SceneComponentProvider::registerComponent<StartBoostersQueueController>(this);
    S::di<BaseInGameCycleController>()->startStep.add({this, &StartBoostersQueueController::onStartStep});
}

void StartBoostersQueueController::addBoostsToQueue(std::vector<BoostUsingSettings> boosts) {
    std::ranges::move(boosts, std::back_inserter(boosts_));
    // The whole queue is sorted again at each addition. Equal weights keep the order in which they
    // were added: weights 0, 5, 0 become 5, 0, 0 with the earlier 0 ahead.
    std::ranges::stable_sort(boosts_, std::greater(), &BoostUsingSettings::weight);
}

void StartBoostersQueueController::addBoostsToQueue(const std::vector<std::string>& resources) {
    std::vector<BoostUsingSettings> boosts;
    for (auto& resource : resources) {
        auto boost = S::di<BoostSwitcher>()->boostFor(resource);
        // An unknown resource is logged and skipped; a boost whose skill is missing or not
        // available is left out silently.
        if (!boost)
            DebugConsole::log("no boost is paid for with " + resource, LogType::Warning);
        else if (boost->skill() && boost->skill()->isAvailable())
            boosts.push_back({boost});
    }
    addBoostsToQueue(std::move(boosts));
}

void StartBoostersQueueController::onStartStep() {
    S::di<BaseInGameCycleController>()->startStep.remove({this, &StartBoostersQueueController::onStartStep});
    if (std::ranges::any_of(boosts_, [](auto& one) { return one.useAmount > 0; })) startSteplet(useAll());
}

Steplet StartBoostersQueueController::useAll() {
    auto session = S::di<BaseInGameCycleController>();
    auto bubbles = S::di<BlobManager>();
    Lock board = session->lockInput();
    co_yield Seconds{boostUsingStartDelay};
    while (session->isSomethingHappening() || (bubbles && bubbles->isModalOnTop())) {
        if (bubbles && bubbles->isModalOnTop()) board.release(); // it may ask for a move
        co_yield nullptr;
    }
    // The loop may have given up the lock for a modal bubble. Taken anew, it is held until this
    // steplet ends.
    board = session->lockInput();
    S::di<BoostSwitcher>()->enableDelayedModifications();
    // Emptied into a local list, so that additions during the waits below can't disturb the loop.
    auto boosts = std::exchange(boosts_, {});
    for (auto& one : boosts)
        for (int i = 0; i < one.useAmount; ++i) {
            // Ends the whole queue, not just this boost; the rest was already taken out of boosts_
            // and is dropped.
            if (!use(one)) co_return;
            while (one.boost->isActive()) co_yield nullptr;
            co_yield Seconds{delay};
        }
}

bool StartBoostersQueueController::use(const BoostUsingSettings& one) {
    const Ref<Boost>& boost = one.boost;
    bool isBroken = false;
    // Catches a boost that breaks off during its own activation, as an act that calls breakSelf
    // does. The handler refers to a local variable, so it has to be removed before returning.
    Action<Ref<Boost>> onBreak([&](const Ref<Boost>&) { isBroken = true; });
    boost->breakEventHandler.add(onBreak);
    bool isArmed = S::di<BoostSwitcher>()->tryActivateBoost(boost, one.isLent);
    boost->breakEventHandler.remove(onBreak);
    return isArmed && !isBroken;
}

}
