/*
 * Empties the stored handler while running it, so it is called once, and then destroys its own
 * node.
 */
#include "core/steplets/ItselfDestroyer.h"

namespace game {

DESCRIBE(ItselfDestroyer) {
    d.base<Scriptlet>();
    d.call("destroySelf", &ItselfDestroyer::destroySelf);
}

void ItselfDestroyer::destroySelf() {
    std::exchange(DestroyHandler, {})();
    destroy(Ref<Object>(node()));
}

}
