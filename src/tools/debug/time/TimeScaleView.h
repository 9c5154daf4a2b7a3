// A slider in the corner of the screen: how much faster than usual the game runs. Where the bot plays it is always there.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class TimeScaleView : public Scriptlet {
public:
    void onGui() override;
    static void describe(Describe<TimeScaleView>&);
};

}
