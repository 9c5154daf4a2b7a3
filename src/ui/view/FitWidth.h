// Makes its node smaller where a notch or a narrow window leaves less than it needs. The room is that of the node above it.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class FitWidth : public Scriptlet {
public:
    float width = 1180; // that it needs, from end to end
    float height = 0;   // likewise; 0: whatever there is

    void onFrame() override;
    static void describe(Describe<FitWidth>&);
};

}
