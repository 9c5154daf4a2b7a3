#include "core/steplets/PersistentNotScriptletTimer.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"

namespace game {

namespace {

std::map<std::string, std::shared_ptr<PersistentNotScriptletTimer>> timers;

}

Service<IPersistentPrefs> PersistentNotScriptletTimer::prefs() { return D::I<IPersistentPrefs>(); }
void PersistentNotScriptletTimer::Reset() { timers.clear(); }

std::shared_ptr<PersistentNotScriptletTimer> PersistentNotScriptletTimer::GetTimerByName(
    const std::string& name) {
    auto& timer = timers[name];
    if (timer) return timer;
    timer = std::make_shared<PersistentNotScriptletTimer>();
    timer->timerName_ = name;
    StepletRunner::ImmortalInstance()->RunSteplet(resume(timer));
    return timer;
}

// As soon as the player's data is there.
Steplet PersistentNotScriptletTimer::resume(std::weak_ptr<PersistentNotScriptletTimer> timer) {
    while (!prefs() || !prefs()->IsReady()) co_yield nullptr;
    auto self = timer.lock();
    if (!self) co_return;
    if (self->Duration() > 0) // begun anew meanwhile
        self->store();
    else
        self->resumeCount(prefs()->GetInt("timer_starttime_" + self->timerName_, -1),
                          prefs()->GetInt("timer_duration_" + self->timerName_, -1));
}

void PersistentNotScriptletTimer::BeginCount(double duration) {
    NotScriptletTimer::BeginCount(duration);
    store();
}

void PersistentNotScriptletTimer::store() {
    auto prefs = PersistentNotScriptletTimer::prefs();
    if (!prefs) return;
    prefs->SetInt("timer_duration_" + timerName_, int(Duration()));
    prefs->SetInt("timer_starttime_" + timerName_, int(StartTime()));
}

std::string PersistentNotScriptletTimer::ActionName() const {
    auto prefs = PersistentNotScriptletTimer::prefs();
    return prefs ? prefs->GetString("timer_action_" + timerName_, "") : "";
}
void PersistentNotScriptletTimer::SetActionName(const std::string& name) {
    if (auto prefs = PersistentNotScriptletTimer::prefs())
        prefs->SetString("timer_action_" + timerName_, name);
}

}
