#include "tools/debug/time/FPSDebugSetter.h"

#include "app/scenes/FpsController.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(FPSDebugSetter) {
    d.base<BaseDebugTool>();
    d.field("fpsInputField", &FPSDebugSetter::fpsInputField);
    d.call("SetFps", &FPSDebugSetter::setFps);
}

void FPSDebugSetter::setFpsAction() {
    auto rate = fpsInputField ? Text::parse<int>(fpsInputField->text()) : std::nullopt;
    if (!rate) return;
    ToolHand::doActs(Text::format("rate {0}", *rate));
    completeAction();
}

void FPSDebugSetter::setRate(int rate) {
    if (auto controller = Scenes::find<FpsController>()) {
        controller->applicationFrameRate = rate;
        for (auto& scene : controller->settings) scene.targetFps = rate;
    }
    Time::setTargetFrameRate(rate);
}

}
