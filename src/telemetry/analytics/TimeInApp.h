// How long the player has been in the game since its start, without the last pause.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class TimeInApp : public Scriptlet {
public:
    double leftTime() const; // seconds

    void onCreate() override;
    static void describe(Describe<TimeInApp>&);

private:
    void onPaused(bool paused);
    void onFocusChanged(bool hasFocus) { onPaused(!hasFocus); }

    double allPausesTime_ = 0; // of the last pause
    double lastPauseTime_ = 0;
};

}
