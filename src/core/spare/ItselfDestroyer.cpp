/*
 * Runs the stored handler one time at most, then destroys the node it sits on.
 */
#include "core/spare/ItselfDestroyer.h"

namespace game {

DESCRIBE(ItselfDestroyer) {
    d.base<Scriptlet>();
    d.call("destroySelf", &ItselfDestroyer::destroySelf);
}

void ItselfDestroyer::destroySelf() {
    std::exchange(destroyHandler, {})();
    destroy(Ref<Object>(node()));
}

}
