// Keeps the root of its node across scenes.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class Immortal : public Scriptlet {
public:
    void onCreate() override; // services may be made between two scenes, which leave nothing else to start

    static void describe(Describe<Immortal>& d);
};

}
