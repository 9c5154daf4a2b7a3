// A component that serves again and again: blocks, cells, their views, effects. An ObjectPool hands it out, and it goes
// back by itself. Hold it by LifeRef: what refers to one life doesn't reach the next.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class ObjectPool;

class PoolableScriptlet : public Scriptlet {
public:
    // Ends this life, after so many seconds of game time. One that came from no pool is destroyed.
    virtual void onReadyToRelease(double delay = 0);

    static void describe(Describe<PoolableScriptlet>&);

private:
    friend ObjectPool;
    std::shared_ptr<ObjectPool> pool_;
};

}
