/*
 * Lends out pooled objects and takes them back, counting those in use.
 */
#include "core/registry/ObjectPool.h"

namespace game {

Ref<PoolableScriptlet> ObjectPool::take(const Ref<SceneNode>& parent) {
    auto object = pool_.getObject();
    // Throws unless a shared_ptr owns this pool.
    object->pool_ = shared_from_this();
    auto node = object->node();
    node->setParent(parent, Keep::Local);
    // Keep::Local preserves the values from the last use, so they are reset here.
    node->setLocalPosition({});
    node->setLocalRotation({});
    node->setLocalScale({1, 1, 1});
    node->setActive(true);
    ++busy_;
    return object;
}

void ObjectPool::release(PoolableScriptlet& object) {
    object.pool_ = nullptr; // once
    object.node()->setActive(false);
    object.node()->setParent(home_, Keep::Local);
    pool_.releaseObject(&object);
    --busy_;
}

}
