// The clock of conversations: it stands still whenever the game does.
#pragma once

#include "core/game.h"
#include "engine/scene/Time.h"

namespace game {

class DialogueTime {
public:
    static double time() { return Time::now(); }
    static bool isPaused() { return Time::scale() == 0; }
};

}
