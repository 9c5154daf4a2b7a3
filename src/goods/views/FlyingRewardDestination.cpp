#include "goods/views/FlyingRewardDestination.h"

#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"

namespace game {

DESCRIBE(FlyingRewardDestination) {
    d.base<Scriptlet>();
    d.field("destinationNames", &FlyingRewardDestination::destinationNames);
    d.field("targetDestination", &FlyingRewardDestination::targetDestination);
    d.field("notify", &FlyingRewardDestination::notify);
    d.field("notifyName", &FlyingRewardDestination::notifyName);
}

Ref<FlyingRewardDestinationsContainer> FlyingRewardDestination::container() {
    return ComponentProvider::registerInSingleScope<FlyingRewardDestinationsContainer>();
}

void FlyingRewardDestination::onCreate() {
    frozen_.changed.add({this, [this](bool isFrozen) {
                             if (!isFrozen) unfreeze();
                         }});
}

void FlyingRewardDestination::onEnable() { container()->addDestination(this); }

void FlyingRewardDestination::onDisable() { container()->removeDestination(this); }

Lock FlyingRewardDestination::freeze() {
    if (auto counter = node()->get<IResourceCounter>()) counter->freeze();
    return frozen_.lock();
}

void FlyingRewardDestination::unfreeze() {
    if (auto counter = node()->get<IResourceCounter>()) counter->unfreeze();
}

void FlyingRewardDestination::land() {
    unfreeze();
    if (notify) notify->startAnimation(notifyName);
    Tween::scale(transform(), 1, 0.3).from(1.35f).ease(Ease::OutBack).realTime();
}

}
