#pragma once

#include "engine/ui/Label.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

// Chooses in which quality pictures are shown.
class ForceVariantButton : public BaseDebugComponent {
public:
    std::string variant; // "hd" or "md"
    Ref<Label> currentVariant;

    void setLabel();
    void click();
    static void describe(Describe<ForceVariantButton>&);

protected:
    void init() override;
};

}
