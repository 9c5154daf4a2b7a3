// Lines at the thirds of the screen, to arrange pictures by.
#pragma once

#include "engine/base/Colour.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class CompositionHelper : public BaseDebugComponent {
public:
    bool draw = false;
    Colour color{1, 0, 0};
    int width = 2;

    void switchDraw();

    void onGui() override;
    static void describe(Describe<CompositionHelper>&);
};

}
