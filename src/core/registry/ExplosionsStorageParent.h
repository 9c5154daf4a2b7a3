// Marks the node of a scene below which explosions and other effects of the board are kept. S::DI finds it.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ExplosionsStorageParent : public Scriptlet {
public:
    void onCreate() override;

    static void describe(Describe<ExplosionsStorageParent>& d);
};

}
