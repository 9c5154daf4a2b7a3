// Tells the player's focus group.
#pragma once

#include "tools/debug/BaseDebugTool.h"

namespace game {

class CurrentFG : public BaseDebugTool {
public:
    void toolAction() override;
    static void describe(Describe<CurrentFG>&);
};

}
