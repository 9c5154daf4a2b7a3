/*
 * Ends one life of a pooled component: a positive delay waits in a tween that calls back with
 * delay 0.
 */
#include "core/registry/PoolableScriptlet.h"

#include "core/registry/ObjectPool.h"
#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(PoolableScriptlet) { d.base<Scriptlet>(); }

void PoolableScriptlet::onReadyToRelease(double delay) {
    if (delay > 0)
        Tween::call(node(), delay, {this, [this] { onReadyToRelease(); }});
    else if (pool_)
        pool_->release(*this);
    else
        destroy(node());
}

}
