#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// The button of the settings that writes to the makers of the game. A build without their address shows none.
class ReportButton : public Scriptlet {
public:
    void onStart() override;
    void click();
    static void describe(Describe<ReportButton>&);
};

}
