/*
 * Plans one reminder for the moment when the lives are full, and cancels it if that is near or no
 * timer exists. Changed timers, a timer's new state and the player's return all lead to
 * updateNotificationStatus(), which gathers them into one delayed applyStatus().
 */
#include "outreach/reminders/LifeNotificationController.h"

#include "core/ports/Reminders.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/Resources.h"
#include "lobby/scenarios/Visit.h"

namespace game {

DESCRIBE(LifeNotificationController) {
    d.base<BaseNotificationController>();
    d.field("lifeNotificationName", &LifeNotificationController::lifeNotificationName)
        .tag("names", "notifications");
}

void LifeNotificationController::initialize() {
    auto resources = D::i<BaseResourcesController>();
    if (!resources) return;
    listen(resources->onTimersChanged, {this, &LifeNotificationController::followTimer});
    if (auto visit = D::i<Visit>())
        listen(visit->returned, {this, &LifeNotificationController::updateNotificationStatus});
    followTimer();
}

void LifeNotificationController::followTimer() {
    Action<> update{this, &LifeNotificationController::updateNotificationStatus};
    // This runs again whenever the timers change; without the removal the same timer could be
    // listened to twice.
    if (timer_) timer_->onTimerStateChanged.remove(update);
    timer_ = D::i<BaseResourcesController>()->getTimer(Resources::lifeResourceName);
    if (timer_) listen(timer_->onTimerStateChanged, update);
    updateNotificationStatus();
}

void LifeNotificationController::updateNotificationStatus() {
    // While one call is waiting, further ones add nothing; applyStatus() opens the way again.
    if (!std::exchange(isUpdating_, true))
        StepletRunner::immortalInstance()->delayedCall({this, &LifeNotificationController::applyStatus}, 1);
}

void LifeNotificationController::applyStatus() {
    isUpdating_ = false;
    int delay = timer_ ? secondsUntilFull() : 0;
    if (delay > minimumDelayInMinutes * TimeUtils::minuteSeconds)
        Reminders::plan(lifeNotificationName, delay);
    else
        Reminders::cancel(lifeNotificationName);
}

// The next life, and those after it.
int LifeNotificationController::secondsUntilFull() const {
    auto& lives = *timer_->resourceUserData();
    // The timer covers the next life. With 2 of 5 lives, 600 seconds left and a period of 1800, 2
    // more are missing: 600 + 2 * 1800 = 4200 seconds.
    int missing = std::max(0, lives.incrementalMaxValue() - lives.value() - 1);
    return timer_->timeToRestore() + lives.restorePeriod() * missing;
}

}
