// A press shows it, the next one hides it.
#pragma once

#include "tools/debug/BaseDebugTool.h"
#include "tools/debug/time/LowestFrameRate.h"

namespace game {

class FPSIndicator : public BaseDebugTool {
public:
    Ref<Label> indicatorFPS;

    void toolAction() override {
        node()->setActive(!node()->isActive());
        completeAction();
    }
    void onFrame() override {
        if (indicatorFPS) rate_.measure(*indicatorFPS, "FPS: {0}");
    }
    static void describe(Describe<FPSIndicator>&);

private:
    LowestFrameRate rate_;
};

}
