// Shows by what the game server knows this device.
#pragma once

#include "engine/ui/InputField.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class DebugToolDeviceId : public BaseDebugComponent {
public:
    Ref<InputField> deviceIdLabel;

    static void describe(Describe<DebugToolDeviceId>&);

protected:
    void init() override;
};

}
