/*
 * Hooks on animator states that leave the next motion to chance. One writes a number from a list
 * into an int parameter, at once or after a random delay, through tryApply and apply; the other
 * sets a numbered trigger once in each visit of its state. Both keep their last pick and avoid it
 * where there is another to take.
 */
#include "ui/spare/RandomStateBehaviour.h"

#include "engine/base/Random.h"
#include "engine/motion/Animator.h"
#include "engine/motion/StateInfo.h"

namespace game {

namespace {

Random chance{1}; // of all of them, so that no two are in step, and of no game

}

DESCRIBE(RandomStateBehaviour) {
    using T = RandomStateBehaviour;
    d.base<StateHook>();
    d.field("randomIntParameterName", &T::randomIntParameterName);
    d.field("randomIntValues", &T::randomIntValues);
    d.field("applyOnStateEnter", &T::applyOnStateEnter);
    d.field("applyOnStateMachineEnter", &T::applyOnStateMachineEnter);
    d.field("resetToDefaultOnStateEnter", &T::resetToDefaultOnStateEnter);
    d.field("resetToDefaultOnStateMachineEnter", &T::resetToDefaultOnStateMachineEnter);
    d.field("resetToDefaultOnStateExit", &T::resetToDefaultOnStateExit);
    d.field("resetToDefaultOnStateMachineExit", &T::resetToDefaultOnStateMachineExit);
    d.field("defaultValue", &T::defaultValue);
    d.field("minDelay", &T::minDelay);
    d.field("maxDelay", &T::maxDelay);
}
DESCRIBE(RandomTrigger) {
    d.base<StateHook>();
    d.field("maxRandomNumber", &RandomTrigger::maxRandomNumber);
    d.field("idlePeriod", &RandomTrigger::idlePeriod);
}

void RandomStateBehaviour::onEnter(Animator& animator, const StateInfo& state, int) {
    // The reset comes before the pick: with a delay the default stands until the pick is written,
    // without one apply() overwrites it in this same call.
    if (resetToDefaultOnStateEnter) animator.setInt(randomIntParameterName, defaultValue);
    if (!applyOnStateEnter) return;
    enteredStateHash_ = state.hash;
    tryApply(animator);
}

void RandomStateBehaviour::onGroupEnter(Animator& animator, int groupHash) {
    if (resetToDefaultOnStateMachineEnter) animator.setInt(randomIntParameterName, defaultValue);
    if (!applyOnStateMachineEnter) return;
    enteredGroupHash_ = groupHash;
    tryApply(animator);
}

// A state that follows itself is entered anew before it is left: then the new call stays.
void RandomStateBehaviour::onExit(Animator& animator, const StateInfo& state, int) {
    if (resetToDefaultOnStateExit) animator.setInt(randomIntParameterName, defaultValue);
    if (state.hash != enteredStateHash_) delayed_.cancel();
}

void RandomStateBehaviour::onGroupExit(Animator& animator, int groupHash) {
    if (resetToDefaultOnStateMachineExit) animator.setInt(randomIntParameterName, defaultValue);
    if (groupHash != enteredGroupHash_) delayed_.cancel();
}

void RandomStateBehaviour::tryApply(Animator& animator) {
    // Drops a write that still waits, so that at most one is pending and an older pick can't land
    // after a newer one.
    delayed_.cancel();
    // The lower bound alone decides: with 0 and 5 the value is written at once.
    if (minDelay <= 0) return apply(animator);
    // The call comes after this method has returned, so the closure holds a Ref and not the
    // reference it was given.
    Ref<Animator> target(&animator);
    delayed_ = Tween::call(animator.node(), double(chance.range(minDelay, maxDelay)),
                           {this, [this, target] { apply(*target); }});
}

void RandomStateBehaviour::apply(Animator& animator) {
    int count = int(randomIntValues.size());
    if (!count) return;
    // The draw is one shorter once there is a last pick to leave out. With 4 values and last_ 1 it
    // gives 0 to 2; 0 stays, 1 and 2 move up to 2 and 3, so the other three are equally likely. A
    // single value is written again each time.
    int next = chance.range(0, count - (last_ >= 0 && count > 1));
    if (last_ >= 0 && count > 1 && next >= last_) ++next; // any but the last one
    last_ = next;
    animator.setInt(randomIntParameterName, randomIntValues[size_t(next)]);
}

void RandomTrigger::onEnter(Animator& animator, const StateInfo&, int) {
    triggerIsSet_ = false;
    if (!idlePeriod) set(animator);
}

void RandomTrigger::onUpdate(Animator& animator, const StateInfo& state, int) {
    // Rounding up means that a period of 2 is reached just after time 1, and a period of 1 just
    // after time 0. The flag keeps later frames of the same visit from setting another trigger.
    if (!triggerIsSet_ && std::ceil(state.time) >= idlePeriod) set(animator);
}

void RandomTrigger::set(Animator& animator) {
    int next = chance.range(0, maxRandomNumber + 1);
    // A repeat moves to its neighbour: with a maximum of 3, a second 1 becomes 2 and a second 3
    // becomes 2. With a maximum of 0 it stays 0, as there is no other.
    if (next == lastUsedRandom_) next = next < maxRandomNumber ? next + 1 : std::max(next - 1, 0);
    lastUsedRandom_ = next;
    triggerIsSet_ = true;
    animator.setTrigger("rand" + std::to_string(next));
}

}
