// Over a level, for builds of its makers: which one it is, what its session does, and two buttons.
#pragma once

#include "tools/debug/BaseDebugTool.h"

namespace game {

class InGameDebugOutput : public BaseDebugTool {
public:
    float x = 15, y = 0; // pixels from the upper left

    void onGui() override;
    static void describe(Describe<InGameDebugOutput>&);
};

}
