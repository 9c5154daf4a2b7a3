// The base of effects that play when they are switched on, and end when they are switched off.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class GUIEffect : public Scriptlet {
public:
    virtual Steplet play() = 0;
    void stop() { stopAllSteplets(); }

    void onEnable() override { startSteplet(play()); }
    void onDisable() override { stop(); }
    static void describe(Describe<GUIEffect>&);
};

}
