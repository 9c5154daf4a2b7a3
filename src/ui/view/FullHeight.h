// Scales its widget so that its middle fills the height of the one around it.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class FullHeight : public Scriptlet {
public:
    float shown = 0; // the height of that middle

    void onCreate() override { fit(); }
    void onLateFrame() override { fit(); }
    static void describe(Describe<FullHeight>&);

private:
    void fit();
};

}
