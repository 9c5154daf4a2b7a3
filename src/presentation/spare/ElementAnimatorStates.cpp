/*
 * Carries life and damage states from an animator to components that react to them. A selector
 * hook sits on an animator state and, on entering or leaving it, reports its configured
 * currentState to the matching listeners on the animator's node. A controller on that node is such
 * a listener itself and repeats the call to its own list, so listeners elsewhere can be reached
 * too. The names of life states are looked up in the described enum, so they match what the
 * descriptions below register.
 */
#include "presentation/spare/ElementAnimatorStates.h"

#include "engine/motion/Animator.h"

namespace game {

DESCRIBE_ENUM(LifeStates, Immortal, LifeCount0, LifeCount1, LifeCount2, LifeCount3, LifeCount4, LifeCount5,
              LifeCount6, Unknown);
DESCRIBE_ENUM(DamageStates, DamageImmortal, Damage0, Damage1, Damage2, Damage3, Damage4, Damage5, Unknown);
DESCRIBE(BaseAnimatorLifeStateSelector) {
    d.base<StateHook>();
    d.field("currentState", &BaseAnimatorLifeStateSelector::currentState);
}
DESCRIBE(BaseAnimatorDamageStateSelector) {
    d.base<StateHook>();
    d.field("currentState", &BaseAnimatorDamageStateSelector::currentState);
}
DESCRIBE(BaseAnimatorDestroyStateSelector) { d.base<StateHook>(); }
DESCRIBE(BaseAnimatorLifeStateChangeController) {
    d.base<Scriptlet>().implements<IBaseAnimatorLifeStateChange>();
    d.field("listeners", &BaseAnimatorLifeStateChangeController::listeners);
}
DESCRIBE(BaseAnimatorDamageStateChangeController) {
    d.base<Scriptlet>().implements<IBaseAnimatorDamageStateChange>();
    d.field("listeners", &BaseAnimatorDamageStateChangeController::listeners);
}

// Searches the described values for the number and gives an empty string when it isn't among them.
std::string BaseAnimatorLifeStates::getStateName(LifeStates state) {
    auto& type = Type::of<LifeStates>();
    auto found = std::ranges::find(type.values(), int64_t(state));
    // Values and names run in parallel, so a place in one serves for the other: LifeCount2 has the
    // value 2 but stands at index 3, because Immortal comes first.
    return found == type.values().end() ? "" : type.valueNames()[size_t(found - type.values().begin())];
}

// The inverse search, by exact name. The name "Unknown" and a name that isn't found give the same
// result, so a caller can't tell them apart.
LifeStates BaseAnimatorLifeStates::getStateByName(const std::string& name) {
    auto& type = Type::of<LifeStates>();
    auto found = std::ranges::find(type.valueNames(), name);
    return found == type.valueNames().end()
               ? LifeStates::Unknown
               : LifeStates(type.values()[size_t(found - type.valueNames().begin())]);
}

namespace {

// Calls one interface method on each listener in list order, with the method passed as a member
// pointer so that entering and leaving share the loop. Empty references are skipped.
template<class Listener, class State>
void tell(const std::vector<Ref<Listener>>& listeners, void (Listener::*operation)(State), State state) {
    for (auto& listener : listeners)
        if (listener) (listener.get()->*operation)(state);
}

// Builds a new list of those components that implement the interface, in their old order. As
// tell() walks this copy, a listener may change the controller's own list during the call.
template<class Listener> std::vector<Ref<Listener>> only(const std::vector<Ref<Scriptlet>>& all) {
    std::vector<Ref<Listener>> found;
    for (auto& one : all)
        if (auto listener = one.as<Listener>()) found.push_back(listener);
    return found;
}

using Life = IBaseAnimatorLifeStateChange;
using Damage = IBaseAnimatorDamageStateChange;

}

// The node is searched on each change of state, so a component added later is told as well.
void BaseAnimatorLifeStateSelector::onEnter(Animator& animator, const StateInfo&, int) {
    tell(animator.node()->getAll<Life>(), &Life::onEnterStateLifeChange, currentState);
}
void BaseAnimatorLifeStateSelector::onExit(Animator& animator, const StateInfo&, int) {
    tell(animator.node()->getAll<Life>(), &Life::onExitStateLifeChange, currentState);
}
void BaseAnimatorDamageStateSelector::onEnter(Animator& animator, const StateInfo&, int) {
    tell(animator.node()->getAll<Damage>(), &Damage::onEnterStateDamageChange, currentState);
}
void BaseAnimatorDamageStateSelector::onExit(Animator& animator, const StateInfo&, int) {
    tell(animator.node()->getAll<Damage>(), &Damage::onExitStateDamageChange, currentState);
}

// A listener may be another controller, which passes the call on in turn. The chain must not lead
// back here, or the calls would never end.
void BaseAnimatorLifeStateChangeController::onEnterStateLifeChange(LifeStates state) {
    tell(only<Life>(listeners), &Life::onEnterStateLifeChange, state);
}
void BaseAnimatorLifeStateChangeController::onExitStateLifeChange(LifeStates state) {
    tell(only<Life>(listeners), &Life::onExitStateLifeChange, state);
}
void BaseAnimatorDamageStateChangeController::onEnterStateDamageChange(DamageStates state) {
    tell(only<Damage>(listeners), &Damage::onEnterStateDamageChange, state);
}
void BaseAnimatorDamageStateChangeController::onExitStateDamageChange(DamageStates state) {
    tell(only<Damage>(listeners), &Damage::onExitStateDamageChange, state);
}

}
