#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// The button of the settings that writes to the makers of the game.
class ReportButton : public Scriptlet {
public:
    void click();
    static void describe(Describe<ReportButton>&);
};

}
