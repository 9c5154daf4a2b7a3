// Scales its widget to the height of the one around it.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class FullHeight : public Scriptlet {
public:
    void onCreate() override { fit(); }
    void onLateFrame() override { fit(); }
    static void describe(Describe<FullHeight>&);

private:
    void fit();
};

}
