#include "lobby/objects/IsoIdleObject.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/characters/IIslandIdleManager.h"

namespace game {

DESCRIBE(IsoIdleObject) { d.base<BaseIsoFieldObject>(); }

void IsoIdleObject::onStart() {
    auto container = idleContainer();
    if (!container) return;
    container->init();
    if (auto idles = S::di<IIslandIdleManager>(); idles && container->hasFillers())
        idles->registerIdleObject(*this);
}

void IsoIdleObject::onReleaseShort() {
    if (auto idles = S::di<IIslandIdleManager>()) idles->tryStartIdleOnUserClick(*this);
}

}
