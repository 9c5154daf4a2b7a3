#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

// Which pictures are shown, which ones suit this device, and its memory.
class DebugARTVersionView : public Scriptlet {
public:
    Ref<Label> label;

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<DebugARTVersionView>&);
};

}
