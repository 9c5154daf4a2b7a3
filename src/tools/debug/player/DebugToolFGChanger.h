// Shows the player's focus group, and moves him to another one.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class DebugToolFGChanger : public BaseDebugComponent {
public:
    Ref<InputField> inputFG;
    Ref<Label> currentFG;
    Ref<Button> button; // while a move is possible

    void changeFGOnClick() { changeFG(inputFG->text()); }
    void changeFG(const std::string& fg);

    void onFrame() override;
    static void describe(Describe<DebugToolFGChanger>&);
};

}
