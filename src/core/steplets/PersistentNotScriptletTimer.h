// A timer by name that outlives the program: a count-down that ended meanwhile has its time-out at the first tick.
#pragma once

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/Service.h"
#include "core/steplets/NotScriptletTimer.h"

namespace game {

class PersistentNotScriptletTimer : public NotScriptletTimer {
public:
    // One timer for each name. Looked up before the player's data is loaded it goes on as soon as that is there.
    static std::shared_ptr<PersistentNotScriptletTimer> getTimerByName(const std::string& name);
    static void reset(); // forgets all, for a new start

    void beginCount(double duration) override;
    std::string actionName() const; // a text kept with the timer
    void setActionName(const std::string& name);

private:
    explicit PersistentNotScriptletTimer(std::string name) : timerName_(std::move(name)) {}
    void store();
    static Steplet resume(std::weak_ptr<PersistentNotScriptletTimer> timer);
    static Service<IPersistentPrefs> prefs();

    const std::string timerName_;
};

}
