// Takes moves, seconds and steps of fuses away, or gives more.
#pragma once

#include "engine/ui/InputField.h"
#include "tools/debug/DebugInGameDependedTool.h"

namespace game {

class DebugToolInGameResourcesChanger : public DebugInGameDependedTool {
public:
    Ref<Button> addResourcesButton;
    Ref<InputField> delta;

    void addResources() { modifyResources(1); }
    static void describe(Describe<DebugToolInGameResourcesChanger>&);

protected:
    void init() override;
    void onClickActivateButtonInternal() override { modifyResources(-1); }

private:
    void modifyResources(int sign);
};

}
