/*
 * Keeps one resource growing. A changed value, a finished countdown and a sync with the server all
 * lead to tryApplyRegeneration, which first puts the clocks right and then stops the countdown,
 * starts it, or adds the growth that is due. Added growth changes the value, and that event starts
 * the next round until the limit is reached. beginCount() and endCount() belong together, as they
 * add and remove the same handlers.
 */
#include "data/resources/ResourceTimer.h"

#include "core/eventbus/GameEvents.h"
#include "core/steplets/NotScriptletTimer.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/TimeUtils.h"
#include "data/Events.h"
#include "engine/device/Device.h"

namespace game {

ResourceTimer::ResourceTimer(std::shared_ptr<AbstractGEUserDataManager> udManager,
                             std::shared_ptr<ResourceUserData> resourceUd)
    : udManager_(std::move(udManager)), resourceUd_(std::move(resourceUd)),
      timer_(NotScriptletTimer::create()) {}

void ResourceTimer::beginCount() {
    resourceUd_->valueChangedEvent.add({this, &ResourceTimer::tryApplyRegeneration});
    timer_->timeOutEvent().add({this, &ResourceTimer::tryApplyRegeneration});
    udManager_->modificationsFromServerSynced.add({this, &ResourceTimer::tryApplyRegeneration});
    // The first call adds what grew before the timer existed, without waiting for an event.
    tryApplyRegeneration();
}

void ResourceTimer::endCount() {
    resourceUd_->valueChangedEvent.remove({this, &ResourceTimer::tryApplyRegeneration});
    timer_->timeOutEvent().remove({this, &ResourceTimer::tryApplyRegeneration});
    udManager_->modificationsFromServerSynced.remove({this, &ResourceTimer::tryApplyRegeneration});
    timer_->endCount();
    // A delayed call could otherwise restart the countdown after the end. The flag is reset with
    // it, so that a later beginCount() can wait again.
    StepletRunner::immortalInstance()->cancelDelayedCall({this, &ResourceTimer::tryAgain});
    isWaiting_ = false;
}

void ResourceTimer::tryAgain() {
    // The flag is cleared first, so that another wait can be scheduled if the answer is still
    // expected.
    isWaiting_ = false;
    tryApplyRegeneration();
}

// What grew on another device doesn't grow here again, so its changes come first, unless that takes long.
void ResourceTimer::tryApplyRegeneration() {
    if (udManager_->isAnswerExpected()) {
        // The exchange lets only the first caller schedule a retry; further events during the wait
        // share it.
        if (!std::exchange(isWaiting_, true))
            StepletRunner::immortalInstance()->delayedCall({this, &ResourceTimer::tryAgain}, pause, true);
        return;
    }
    // This goes before the time travel check, which would move a start in the future to now and so
    // lose the part of the period that has gone.
    keepProgress();
    if (auto correction = resourceUd_->checkForTimeTravel(); !correction.empty())
        udManager_->applyUDModifications(correction, {.mayWait = false});
    if (!resourceUd_->isRegenerationRequired()) {
        timer_->endCount();
    } else if (resourceUd_->timeToRestore() < 1) {
        return addAccumulatedResource(); // which changes the value: this is called again
    } else {
        timer_->beginCount(resourceUd_->timeToRestore());
    }
    onTimerStateChanged.raise();
}

// What has gone of a period stays when the clock is set back.
void ResourceTimer::keepProgress() {
    int64_t now = TimeUtils::getUnixTimeStamp(), uptime = int64_t(Device::uptime()),
            start = resourceUd_->lastRestoreStartTime(), passed = uptime - periodUptime_;
    // Both clocks are read in whole seconds, so a small difference doesn't count as a clock set
    // back.
    constexpr int rounding = 2;
    // Only a period whose start is unchanged can be compared with its uptime. Say it began at date
    // 1000 and uptime 500. At uptime 1100, 600 seconds have passed; if the date says 1300, only
    // 300 seem gone, and the start moves to 700.
    if (resourceUd_->isRegenerationRequired() && start == periodStart_ && now - start < passed - rounding) {
        start = now - passed;
        udManager_->applyUDModifications(resourceUd_->createModificationOnRestore(0, start),
                                         {.mayWait = false});
    }
    periodStart_ = start;
    // The start is translated into uptime: with uptime 1100, date 1300 and start 700 it is 500. A
    // start in the future counts as now.
    periodUptime_ = uptime - std::max<int64_t>(0, now - start);
}

void ResourceTimer::addAccumulatedResource() {
    int period = resourceUd_->restorePeriod();
    // Without a period there is nothing to divide by, and nothing grows.
    if (period <= 0) return;
    // Only whole periods count. With period 600, start 1000 and date 2500 there are 2, and the new
    // start is 2200, which leaves 300 seconds for the next one.
    int64_t periods = (TimeUtils::getUnixTimeStamp() - resourceUd_->lastRestoreStartTime()) / period;
    // The sum is taken in 64 bits and cut to the limit before it becomes an int, so a long absence
    // can't overflow it.
    int64_t grown = resourceUd_->value() + periods * resourceUd_->restoreDeltaValue();
    int delta = int(std::min<int64_t>(grown, resourceUd_->incrementalMaxValue())) - resourceUd_->value();
    // The part of a period that has gone already counts for the next growth.
    int64_t start = resourceUd_->lastRestoreStartTime() + periods * period;
    udManager_->applyUDModifications(resourceUd_->createModificationOnRestore(delta, start),
                                     {.sync = false, .mayWait = false});

    std::string name = resourceUd_->resource()->name();
    notify(ResourceRestored(name, delta, name + "Regen"));
}

}
