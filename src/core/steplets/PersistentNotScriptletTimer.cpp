/*
 * Keeps timers by name and writes start and duration of each count to the player's prefs, so a
 * later run can go on with it. The first lookup of a name makes the timer at once and starts a
 * routine that waits for the prefs. That routine then loads the stored count, unless one has begun
 * in the meantime, which it saves instead.
 */
#include "core/steplets/PersistentNotScriptletTimer.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/StoredMoment.h"
#include "engine/base/Text.h"

namespace game {

namespace {

// These references are strong: a timer goes on counting without any other holder until reset
// clears the map.
std::map<std::string, std::shared_ptr<PersistentNotScriptletTimer>> timers;

}

Service<IPersistentPrefs> PersistentNotScriptletTimer::prefs() { return D::i<IPersistentPrefs>(); }
void PersistentNotScriptletTimer::reset() { timers.clear(); }

std::shared_ptr<PersistentNotScriptletTimer> PersistentNotScriptletTimer::getTimerByName(
    const std::string& name) {
    auto& timer = timers[name];
    if (timer) return timer;
    timer.reset(new PersistentNotScriptletTimer(name));
    StepletRunner::immortalInstance()->runSteplet(resume(timer));
    return timer;
}

// As soon as the player's data is there.
Steplet PersistentNotScriptletTimer::resume(std::weak_ptr<PersistentNotScriptletTimer> timer) {
    while (!prefs() || !prefs()->isReady()) co_yield nullptr;
    auto self = timer.lock();
    if (!self) co_return;
    // A new timer has duration 0, so a greater one shows that beginCount ran during the wait, and
    // older stored values must not replace it. If nothing is stored, the duration reads as -1, and
    // resumeCount leaves the timer inactive.
    if (self->duration() > 0) // begun anew meanwhile
        self->store();
    else
        self->resumeCount(StoredMoment::unixTime("timer_starttime_" + self->timerName_),
                          prefs()->getInt("timer_duration_" + self->timerName_, -1));
}

void PersistentNotScriptletTimer::beginCount(double duration) {
    // The base comes first because store reads the start and the rounded duration that it sets.
    NotScriptletTimer::beginCount(duration);
    store();
}

void PersistentNotScriptletTimer::store() {
    auto prefs = PersistentNotScriptletTimer::prefs();
    if (!prefs) return;
    prefs->setInt("timer_duration_" + timerName_, int(duration()));
    prefs->setString("timer_starttime_" + timerName_, Text::toText(int64_t(startTime())));
}

// Read from the prefs at each call and not kept in the timer; without prefs it is empty.
std::string PersistentNotScriptletTimer::actionName() const {
    auto prefs = PersistentNotScriptletTimer::prefs();
    return prefs ? prefs->getString("timer_action_" + timerName_, "") : "";
}
void PersistentNotScriptletTimer::setActionName(const std::string& name) {
    if (auto prefs = PersistentNotScriptletTimer::prefs())
        prefs->setString("timer_action_" + timerName_, name);
}

}
