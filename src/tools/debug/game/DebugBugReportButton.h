#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// Opens a mail to the makers of the game, with the player's files and the log.
class DebugBugReportButton : public Scriptlet {
public:
    void onClick();
    static void describe(Describe<DebugBugReportButton>&);
};

}
