// Enlarges its widget wherever a picture of that size, in its middle, would leave an edge of the canvas free.
#pragma once

#include "core/game.h"
#include "engine/base/Vec2.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class CoversCanvas : public Scriptlet {
public:
    Vec2 size;

    void onCreate() override { fit(); }
    void onLateFrame() override { fit(); }
    static void describe(Describe<CoversCanvas>&);

private:
    void fit();
};

}
