// The copies of one template. Those that rest are inactive and hang below one node, so that they end with it.
#pragma once

#include "core/registry/PoolableScriptlet.h"
#include "core/registry/ScriptletPool.h"

namespace game {

class ObjectPool : public std::enable_shared_from_this<ObjectPool> {
public:
    ObjectPool(Ref<PoolableScriptlet> blueprint, Ref<SceneNode> home)
        : home_(home), pool_(std::move(blueprint), home) {}

    // Active, below the given node, at its zero.
    template<class T> Ref<T> getObject(const Ref<SceneNode>& parent) { return take(parent).template as<T>(); }
    int busy() const { return busy_; } // handed out and not back yet

private:
    friend PoolableScriptlet;
    Ref<PoolableScriptlet> take(const Ref<SceneNode>& parent);
    void release(PoolableScriptlet& object);

    Ref<SceneNode> home_;
    ScriptletPool<PoolableScriptlet> pool_;
    int busy_ = 0;
};

}
