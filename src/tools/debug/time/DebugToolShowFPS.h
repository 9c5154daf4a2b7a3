// How many frames a second there were at the least.
#pragma once

#include "tools/debug/BaseDebugComponent.h"
#include "tools/debug/time/LowestFrameRate.h"

namespace game {

class DebugToolShowFPS : public BaseDebugComponent {
public:
    Ref<Label> fpsText;

    void onLateFrame() override {
        if (fpsText) rate_.measure(*fpsText);
    }
    static void describe(Describe<DebugToolShowFPS>&);

private:
    LowestFrameRate rate_;
};

}
