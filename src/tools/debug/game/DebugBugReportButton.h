// Opens a mail to the makers of the game, with the player's files and the log.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class DebugBugReportButton : public Scriptlet {
public:
    void onClick();
    static void describe(Describe<DebugBugReportButton>&);
};

}
