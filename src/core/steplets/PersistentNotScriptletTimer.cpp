#include "core/steplets/PersistentNotScriptletTimer.h"

#include "core/registry/ComponentProvider.h"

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
    auto prefs = PersistentNotScriptletTimer::prefs();
    if (prefs && !prefs->IsReady())
        prefs->Ready().add({timer.get(), &PersistentNotScriptletTimer::load});
    else
        timer->load();
    return timer;
}

void PersistentNotScriptletTimer::load() {
    auto prefs = PersistentNotScriptletTimer::prefs();
    if (!prefs || IsActive()) return; // begun anew meanwhile
    resumeCount(prefs->GetInt("timer_starttime_" + timerName_, -1),
                prefs->GetInt("timer_duration_" + timerName_, -1));
}

void PersistentNotScriptletTimer::BeginCount(double duration) {
    NotScriptletTimer::BeginCount(duration);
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
