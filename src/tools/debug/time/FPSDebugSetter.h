// How many frames a second the game draws.
#pragma once

#include "engine/ui/InputField.h"
#include "tools/debug/BaseDebugTool.h"

namespace game {

class FPSDebugSetter : public BaseDebugTool {
public:
    Ref<InputField> fpsInputField;

    void setFps() { activateTool({this, &FPSDebugSetter::setFpsAction}); }
    void setFpsAction();
    static void setRate(int rate); // at once, and in all scenes
    static void describe(Describe<FPSDebugSetter>&);
};

}
