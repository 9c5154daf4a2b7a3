// Shows which build this is.
#pragma once

#include "engine/ui/InputField.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class DebugToolBuildInfo : public BaseDebugComponent {
public:
    // Holds the build identifier, not a device id; it must be set before init() writes to it.
    Ref<InputField> deviceIdLabel;

    static void describe(Describe<DebugToolBuildInfo>&);

protected:
    void init() override;
};

}
