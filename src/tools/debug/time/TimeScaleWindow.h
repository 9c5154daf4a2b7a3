// Shows the game's speed. A press hides it, the next one brings it back.
#pragma once

#include "engine/ui/Label.h"
#include "tools/debug/BaseDebugTool.h"

namespace game {

class TimeScaleWindow : public BaseDebugTool {
public:
    Ref<Label> time;

    void toolAction() override;
    void onFrame() override;
    static void describe(Describe<TimeScaleWindow>&);
};

}
