// What a block draws behind it while it is swapped. It comes from the ElementViewFactory and goes back by itself.
#pragma once

#include "core/registry/PoolableScriptlet.h"
#include "engine/draw/Particles.h"
#include "engine/motion/Tween.h"

namespace game {

class BlockTrail : public PoolableScriptlet {
public:
    float destroyDelay = 0.8f; // seconds for the last particles

    void startEmitting(const Ref<SceneNode>& block); // also again, before it is gone
    void stopEmitting();

    static void describe(Describe<BlockTrail>&);

private:
    Tween end_;
};

}
