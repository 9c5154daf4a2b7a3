// Tells services that are no components when the program goes to the background or loses the focus.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class AppStateListener : public Scriptlet {
public:
    Event<bool> onApplicationPauseEvent; // is it paused?
    Event<bool> onApplicationFocusEvent; // has it the focus?

    void onPause(bool paused) override { onApplicationPauseEvent.raise(paused); }
    void onFocus(bool hasFocus) override { onApplicationFocusEvent.raise(hasFocus); }
    static void describe(Describe<AppStateListener>&);
};

}
