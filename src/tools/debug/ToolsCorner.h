// Where the sign lies that opens the panel: out of the way of what is played. F1 opens and closes it, F2 the quick menu. Beside
// the sign a level that the editor tries out has the way back.
#pragma once

#include "engine/ui/UiRect.h"
#include "tools/debug/DebugToolsActivator.h"

namespace game {

class ToolsCorner : public BaseDebugComponent {
public:
    Ref<DebugToolsActivator> activator;
    Ref<UiRect> sign;
    Ref<SceneNode> back;

    void goBack(); // for the button
    void onFrame() override;
    static void describe(Describe<ToolsCorner>&);
};

}
