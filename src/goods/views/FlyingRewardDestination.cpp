/*
 * Marks a place where rewards land, and looks after its counter and its visibility while they are
 * on their way. It is in the shared container only while enabled. A flight holds two locks on it:
 * expecting lifts the sign above popups, and the one from freeze() holds the counter back. land()
 * lets the counter go and plays the effects.
 */
#include "goods/views/FlyingRewardDestination.h"

#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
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

bool FlyingRewardDestination::isAnyExpecting() {
    return std::ranges::any_of(Scenes::findAll<FlyingRewardDestination>(),
                               [](auto& sign) { return sign->expecting.isLocked(); });
}

void FlyingRewardDestination::onCreate() {
    // Runs when the lock state changes, so a flight that never lands still gets its counter going
    // again.
    frozen_.changed.add({this, [this](bool isFrozen) {
                             if (!isFrozen) unfreeze();
                         }});
    expecting.changed.add({this, &FlyingRewardDestination::lift});
}

// Tokens may live longer.
void FlyingRewardDestination::onDestroy() {
    frozen_.changed.clear();
    expecting.changed.clear();
}

// Out of the player's reach: what lies below a popup doesn't answer.
void FlyingRewardDestination::lift(bool isExpecting) {
    constexpr int abovePopups = 110;
    // Takes away what an earlier call added before anything else is decided, so parts don't pile
    // up.
    for (auto& part : std::exchange(lifting_, {})) destroyNow(part);
    if (!isExpecting) return;
    // A sign that already lies on a canvas of order 110 or more, its own or one above it, needs no
    // lift.
    for (auto above = node(); above; above = above->parent())
        if (auto canvas = above->get<Canvas>(); canvas && canvas->sortingOrder >= abovePopups) return;
    // A node with a canvas or group of its own stays as it is; so lifting_ holds only parts that
    // were added here and may be destroyed.
    if (node()->get<Canvas>() || node()->get<CanvasGroup>()) return;
    auto canvas = node()->add<Canvas>();
    canvas->overrideSorting = true;
    canvas->sortingLayer = "ui";
    canvas->sortingOrder = abovePopups;
    auto group = node()->add<CanvasGroup>();
    group->takesTouches = false;
    lifting_ = {canvas, group};
}

void FlyingRewardDestination::onEnable() { container()->addDestination(this); }

void FlyingRewardDestination::onDisable() {
    // Looks the container up rather than calling container(), which would register one, and does
    // nothing if there is none.
    if (auto all = D::i<FlyingRewardDestinationsContainer>()) all->removeDestination(this);
}

// The caller must keep the returned lock for as long as the counter is to wait. A sign without a
// counter can be locked too.
Lock FlyingRewardDestination::freeze() {
    if (auto counter = node()->get<IResourceCounter>()) counter->freeze();
    return frozen_.lock();
}

void FlyingRewardDestination::unfreeze() {
    if (auto counter = node()->get<IResourceCounter>()) counter->unfreeze();
}

void FlyingRewardDestination::land() {
    // Doesn't wait for the other locks: the counter starts with the first thing that lands, even
    // if more are in the air.
    unfreeze();
    if (notify) notify->startAnimation(notifyName);
    bool isPicture = bool(transform()->get<Graphic>()); // else a place on something larger
    // Jumps to the larger scale and springs back to 1. A picture starts at 1.35; something larger
    // is scaled as a whole, and only from 1.1.
    Tween::scale(isPicture ? transform() : node(), 1, 0.3)
        .from(isPicture ? 1.35f : 1.1f)
        .ease(Ease::OutBack)
        .realTime();
}

}
