// Opens any window of the game.
#pragma once

#include "engine/ui/DropDown.h"
#include "tools/debug/BaseDebugTool.h"

namespace game {

class DebugToolOpenAnyPopup : public BaseDebugTool {
public:
    Ref<DropDown> inputList;

    void toolAction() override;
    // Does nothing while the chosen entry is empty; toolAction() completes the action either way.
    void openSelectedPopup();

    void onStart() override;
    static void describe(Describe<DebugToolOpenAnyPopup>&);
};

}
