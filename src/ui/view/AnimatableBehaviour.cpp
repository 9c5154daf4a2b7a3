/*
 * Starts animations by name and calls back whoever waits for their end. startAnimation notes the
 * name and lets the derived start() do the work; if that returns false, the animation ends at
 * once. Each end goes through end(), which clears the state, runs the stop() hook and calls one
 * callback. The end is reported by a tweener's finish, a timed call or a hook on an animator
 * state, and each of these calls stopAnimation.
 */
#include "ui/view/AnimatableBehaviour.h"

#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(AbstractAnimatableBehaviour) {
    d.base<Scriptlet>();
    d.call("StartAnimation", &AbstractAnimatableBehaviour::startAnimation);
    d.call("StopAnimation", &AbstractAnimatableBehaviour::stopAnimation);
}
DESCRIBE(AnimatableStateScriptlet) { d.base<AbstractAnimatableBehaviour>(); }
DESCRIBE(AnimatableTriggerScriptlet) { d.base<AbstractAnimatableBehaviour>(); }
DESCRIBE(OneAnimationAnimatableBehaviour) { d.base<AbstractAnimatableBehaviour>(); }
DESCRIBE(TweenAnimatableBehaviour) {
    d.base<AbstractAnimatableBehaviour>();
    d.field("tweener", &TweenAnimatableBehaviour::tweener);
}
DESCRIBE(DelayAnimatableBehaviour) {
    d.base<AbstractAnimatableBehaviour>();
    d.field("animationTime", &DelayAnimatableBehaviour::animationTime);
    d.field("animationObjects", &DelayAnimatableBehaviour::animationObjects);
    d.field("ignoreTimeScale", &DelayAnimatableBehaviour::ignoreTimeScale);
}
DESCRIBE(AnimatablePopupBehaviour) { d.base<StateHook>(); }
DESCRIBE(AnimatableStopOnEnterPopupBehaviour) { d.base<StateHook>(); }

void AbstractAnimatableBehaviour::startAnimation(const std::string& name) {
    isRunning_ = true;
    // Remembered so that a stop without a name, as the animator hooks send it, finds the right
    // callback.
    started_ = name;
    if (!start(name)) end(name);
}

void AbstractAnimatableBehaviour::stopAnimation(const std::string& name) { end(name); }

void AbstractAnimatableBehaviour::end(const std::string& name) {
    isRunning_ = false;
    // The state is cleared and stop() is run before the callback, so the callback may start the
    // next animation without having it undone here.
    std::string started = std::exchange(started_, {});
    stop();
    // After startAnimation("Show"), a stop without a name looks for "Show" first and then for the
    // nameless callback.
    auto callback = callbacks_.find(name.empty() ? started : name);
    if (callback == callbacks_.end()) callback = callbacks_.find("");
    // Taken out of the map before the call: it runs once, and it may register itself again under
    // the same name.
    if (callback != callbacks_.end()) callbacks_.extract(callback).mapped()();
}

void AbstractAnimatableBehaviour::addAnimationCallback(Action<> callback, const std::string& name) {
    // An empty callback is ignored and leaves the earlier one in place.
    if (callback) callbacks_[name] = std::move(callback);
}

bool AnimatableStateScriptlet::start(const std::string& name) {
    auto animator = node()->get<Animator>();
    if (!animator || !node()->isActiveInTree()) return false;
    int hash = Animator::hash(name);
    // The first layer that has the state plays it; later layers aren't tried, even if play()
    // fails.
    for (int layer = 0; layer < animator->layerCount(); ++layer)
        if (animator->hasState(layer, hash)) {
            animator->setEnabled(true);
            animator->rebind();
            return animator->play(hash, layer);
        }
    return false;
}

bool AnimatableTriggerScriptlet::start(const std::string& name) {
    auto animator = node()->get<Animator>();
    if (!animator || !node()->isActiveInTree() || !animator->has(name)) return false;
    animator->setEnabled(true);
    animator->setTrigger(name);
    // True means only that the trigger was set. The end must come from a later stopAnimation call.
    return true;
}

// The name selects nothing here; it only decides which callback is called at the end.
bool OneAnimationAnimatableBehaviour::start(const std::string&) {
    auto animator = node()->get<Animator>();
    if (animator) animator->setEnabled(true);
    return bool(animator);
}

void OneAnimationAnimatableBehaviour::stop() {
    if (auto animator = node()->get<Animator>()) animator->setEnabled(false);
}

bool TweenAnimatableBehaviour::start(const std::string& name) {
    if (!tweener) return false;
    tweener->resetToBeginning();
    // Added before playing, because playForward takes a step at once and a tween without duration
    // can finish within it.
    tweener->addOnFinished({this, [this, name] { stopAnimation(name); }});
    tweener->playForward();
    return true;
}

bool DelayAnimatableBehaviour::start(const std::string& name) {
    // The nodes stay on until end() calls stop(), whether the time ran out or someone stopped it
    // earlier.
    animationObjects.on();
    auto end = Tween::call(node(), animationTime, {this, [this, name] { stopAnimation(name); }});
    if (ignoreTimeScale) end.realTime();
    return true;
}

static void tellEnd(const Animator& animator) {
    // Sent without a name, so it ends whatever was last started on the animator's node.
    if (auto behaviour = animator.node()->get<IAnimatableBehaviour>()) behaviour->stopAnimation();
}

void AnimatablePopupBehaviour::onExit(Animator& animator, const StateInfo&, int) { tellEnd(animator); }
void AnimatableStopOnEnterPopupBehaviour::onEnter(Animator& animator, const StateInfo&, int) {
    tellEnd(animator);
}

}
