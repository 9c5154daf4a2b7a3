// Ends the game as if the system had killed it.
#pragma once

#include "tools/debug/BaseDebugTool.h"

namespace game {

class Crash : public BaseDebugTool {
public:
    void crashGame() { activateTool({this, &Crash::crashGameAction}); }
    void crashGameAction();
    static void describe(Describe<Crash>&);
};

}
