// Which pictures are shown, which ones suit this device, and its memory.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class DebugARTVersionView : public Scriptlet {
public:
    Ref<Label> label;

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<DebugARTVersionView>&);
};

}
