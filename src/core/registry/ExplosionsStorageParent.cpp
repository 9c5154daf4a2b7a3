/*
 * Enters itself in the scene's registry on creation, so no search for it is needed.
 */
#include "core/registry/ExplosionsStorageParent.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(ExplosionsStorageParent) { d.base<Scriptlet>(); }

void ExplosionsStorageParent::onCreate() {
    SceneComponentProvider::registerComponent<ExplosionsStorageParent>(this);
}

}
