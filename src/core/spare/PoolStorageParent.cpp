/*
 * Registers itself with SceneComponentProvider when it is created, so it can be found there.
 */
#include "core/spare/PoolStorageParent.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(PoolStorageParent) { d.base<Scriptlet>(); }

void PoolStorageParent::onCreate() { SceneComponentProvider::registerComponent<PoolStorageParent>(this); }

}
