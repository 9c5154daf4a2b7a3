// Moves the player to another focus group while the game starts, which then goes on.
#pragma once

#include "core/game.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"

namespace game {

class DebugFocusGroupChanger : public Scriptlet {
public:
    Ref<InputField> input;
    Ref<Button> button;
    Ref<Label> devInd; // the device's id
    Ref<Label> currentFG;

    void notifyOnClick() { changeFG(input->text()); }
    void changeFG(const std::string& fg);

    void onStart() override;
    static void describe(Describe<DebugFocusGroupChanger>&);

private:
    Steplet waitForGroup();
    static Steplet waitForReload(std::string fg);
};

}
