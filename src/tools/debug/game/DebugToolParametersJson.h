// Shows the game's tunable values, one part at a time.
#pragma once

#include "core/registry/Service.h"
#include "data/parameters/GameParameters.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/UiRect.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class DebugToolParametersJson : public BaseDebugComponent {
public:
    Ref<InputField> manualKey; // for those that the list doesn't have
    Ref<DropDown> key;
    Ref<Label> value;

    void updateParameters();
    void updateFromDropDown() { updateView(key->caption()); }
    void updateFromManualInput();
    void updateView(const std::string& keyName);

    void onFrame() override;
    static void describe(Describe<DebugToolParametersJson>&);

protected:
    void init() override;

private:
    Service<GameParameters> parameters_;
};

}
