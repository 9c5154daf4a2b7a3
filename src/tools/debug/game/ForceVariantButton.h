// Chooses in which quality pictures are shown.
#pragma once

#include "engine/ui/Label.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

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
