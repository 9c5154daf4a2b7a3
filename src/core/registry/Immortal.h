// Keeps the root of its node across scenes.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class Immortal : public Scriptlet {
public:
    void onStart() override;

    static void describe(Describe<Immortal>& d);
};

}
