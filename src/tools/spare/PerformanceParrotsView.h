// How fast this device is, and which pictures it was given for that.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class PerformanceParrotsView : public Scriptlet {
public:
    Ref<Label> label;

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<PerformanceParrotsView>&);
};

}
