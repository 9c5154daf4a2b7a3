// Changes between the parts of a scene that take turns. See SceneContext.
#pragma once

#include "engine/ui/DropDown.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class DebugToolSwitchSceneContext : public BaseDebugComponent {
public:
    Ref<DropDown> contextsList;

    void updateList();
    void switchContext();

    void onFrame() override { updateList(); }
    static void describe(Describe<DebugToolSwitchSceneContext>&);
};

}
