// Shows by what the game server knows this device, wherever it stands.
#pragma once

#include "core/game.h"
#include "engine/ui/InputField.h"

namespace game {

class DebugDeviceIDViewer : public Scriptlet {
public:
    Ref<InputField> deviceIdLabel;

    void onEnable() override;
    static void describe(Describe<DebugDeviceIDViewer>&);
};

}
