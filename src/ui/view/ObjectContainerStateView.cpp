/*
 * Brings one look in or out. The view's setActive notes the wanted state and hands the view to a
 * behaviour, which reads that state back and brings the graphic to it; without a behaviour the
 * view does so at once. These are steplets, so a caller that yields one waits until the look has
 * come or gone. A look is hidden by its alpha alone, and its node stays active.
 */
#include "ui/view/ObjectContainerStateView.h"

#include "engine/motion/Skeletal.h"
#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(ObjectContainerSetStateBehaviour) { d.base<Scriptlet>(); }
DESCRIBE(ObjectContainerSetStateAlphaBehaviour) {
    d.base<ObjectContainerSetStateBehaviour>();
    d.field("time", &ObjectContainerSetStateAlphaBehaviour::time);
}
DESCRIBE(ObjectContainerSetDefaultStateSpineBehaviour) {
    d.base<ObjectContainerSetStateBehaviour>();
    d.field("animationName", &ObjectContainerSetDefaultStateSpineBehaviour::animationName);
}
DESCRIBE(AbstractObjectContainerStateView) { d.base<Scriptlet>(); }
DESCRIBE(ImageObjectContainerStateView) {
    d.base<AbstractObjectContainerStateView>();
    d.field("view", &ImageObjectContainerStateView::view);
    d.field("image", &ImageObjectContainerStateView::image);
}

Steplet ObjectContainerSetStateBehaviour::setState(Ref<AbstractObjectContainerStateView> state) {
    state->showNow();
    co_return;
}

Steplet ObjectContainerSetStateAlphaBehaviour::setState(Ref<AbstractObjectContainerStateView> state) {
    auto graphic = state->graphic();
    if (!graphic) co_return;
    float to = state->isActive() ? 1 : 0;
    // Starts from the opposite end whatever the alpha was: 0 to 1 on the way in, 1 to 0 on the way
    // out.
    Tween fade = Tween::alpha(graphic->node(), to, double(time)).from(1 - to).realTime();
    while (fade.isRunning()) co_yield nullptr;
}

Steplet ObjectContainerSetDefaultStateSpineBehaviour::setState(Ref<AbstractObjectContainerStateView> state) {
    auto skeleton = state->graphic().as<Skeletal>();
    // A skeleton without that animation goes on as it was, and the look still changes below.
    if (skeleton && skeleton->has(animationName)) skeleton->set(0, animationName, true);
    co_yield ObjectContainerSetStateBehaviour::setState(state);
}

std::string AbstractObjectContainerStateView::name() const { return node()->name; }

Steplet AbstractObjectContainerStateView::setActive(bool activeState,
                                                    Ref<ObjectContainerSetStateBehaviour> tweener) {
    // A repeated request ends here, before it can load a picture or start a fade again.
    if (activeState == isActive_) co_return;
    // Has to be set before the steps below, since the behaviours and showNow read it.
    isActive_ = activeState;
    // Only the way in passes through the virtual setActiveState, where a subclass can first fetch
    // what it is to show.
    if (activeState)
        co_yield setActiveState(tweener);
    else if (tweener)
        co_yield tweener->setState(this);
    else
        showNow();
}

Steplet AbstractObjectContainerStateView::setActiveState(Ref<ObjectContainerSetStateBehaviour> tweener) {
    if (!tweener) co_return showNow();
    co_yield tweener->setState(this);
}

void AbstractObjectContainerStateView::showNow() {
    auto shown = graphic();
    if (!shown) return;
    // A fade still under way would write over the alpha set here.
    Tween::cancelAll(shown->node());
    shown->colour.a = isActive_ ? 1 : 0;
}

void AbstractObjectContainerStateView::vanish() {
    // Clearing the flag also matters for later: setActive(true) would otherwise take the look for
    // one already shown.
    isActive_ = false;
    showNow();
}

Steplet ImageObjectContainerStateView::setActiveState(Ref<ObjectContainerSetStateBehaviour> tweener) {
    // Without a reference nothing is shown, and the graphic keeps the alpha it has.
    if (view.isEmpty()) co_return;
    // The picture is loaded when the look is first wanted, and the behaviour starts only after
    // that, so a fade doesn't run on an image still to come.
    if (!view.isLoaded()) co_yield view.loadAssetAsyncSteplet();
    if (auto picture = view.sprite()) image->sprite = picture;
    co_yield AbstractObjectContainerStateView::setActiveState(tweener);
}

}
