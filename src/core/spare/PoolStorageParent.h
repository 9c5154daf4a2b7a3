// Marks the node of a scene below which objects that rest in their pools are kept. S::DI finds it.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class PoolStorageParent : public Scriptlet {
public:
    void onCreate() override;

    static void describe(Describe<PoolStorageParent>& d);
};

}
