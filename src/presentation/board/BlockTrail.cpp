/*
 * Ties particles to the node of a moving block, then hands them to a storage node where the last
 * ones die out before the trail is released.
 */
#include "presentation/board/BlockTrail.h"

#include "core/registry/ExplosionsStorageParent.h"
#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(BlockTrail) {
    d.base<PoolableScriptlet>();
    d.field("destroyDelay", &BlockTrail::destroyDelay);
}

void BlockTrail::startEmitting(const Ref<SceneNode>& block) {
    // Otherwise the earlier timer would release a trail that runs again.
    end_.cancel();
    node()->setParent(block, Keep::Local);
    node()->setLocalPosition({});
    node()->get<Particles>()->play();
}

// The block may be gone before the trail.
void BlockTrail::stopEmitting() {
    node()->setParent(S::di<ExplosionsStorageParent>()->node());
    node()->get<Particles>()->stop();
    end_ = Tween::call(node(), double(destroyDelay), {this, [this] { onReadyToRelease(); }});
}

}
