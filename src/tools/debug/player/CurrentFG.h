#pragma once

#include "tools/debug/BaseDebugTool.h"

namespace game {

// Tells the player's focus group.
class CurrentFG : public BaseDebugTool {
public:
    void toolAction() override;
    static void describe(Describe<CurrentFG>&);
};

}
