#pragma once

#include "core/game.h"

namespace game {

// The clock of conversations. While it is paused, so is the game.
class DialogueTime {
public:
    enum class TimeMode { Realtime, Gameplay };

    static TimeMode mode;
    static double time();
    static bool isPaused();
    static void setPaused(bool isPaused);
};

}
