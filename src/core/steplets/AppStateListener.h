// Tells services that are no components when the program goes to the background or loses the focus, and when somebody has set
// the device's clock, or taken the device to another time zone.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class AppStateListener : public Scriptlet {
public:
    Event<bool> onApplicationPauseEvent; // is it paused?
    Event<bool> onApplicationFocusEvent; // has it the focus?

    // Each frame, with the device's clock and the one that nobody can set, in seconds. Whoever hears
    // DateTimeProvider::onDateTimeChanged is told when they no longer go together.
    void followClocks(double time, double uptime);

    void onFrame() override;
    void onPause(bool paused) override { onApplicationPauseEvent.raise(paused); }
    void onFocus(bool hasFocus) override { onApplicationFocusEvent.raise(hasFocus); }
    static void describe(Describe<AppStateListener>&);

private:
    std::optional<double> deviceStarted_; // by its clock
};

}
