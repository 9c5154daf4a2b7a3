// Asks for more or less of a goal that isn't reached yet.
#pragma once

#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "tools/debug/DebugInGameDependedTool.h"

namespace game {

class DebugToolInGameWinConditionChanger : public DebugInGameDependedTool {
public:
    Ref<DropDown> popupList; // of the goals
    Ref<InputField> input;   // by how many
    Ref<Button> reduceButton;

    void reduceWCCounter() { change(-1); }
    static void describe(Describe<DebugToolInGameWinConditionChanger>&);

protected:
    void init() override;
    void onClickActivateButtonInternal() override { change(1); }
    void onNewInGameSceneLoaded() override;

private:
    void change(int sign);
};

}
