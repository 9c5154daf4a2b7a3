// Code beside a state of an animator's controller. Each animator has its own one for each place that names it in the
// controller, with the described fields filled from there. A hook may do anything; if it replays, disables or
// destroys the animator, the rest of that update is dropped.
#pragma once

#include "engine/base/Describe.h"

namespace engine {

class Animator;
struct StateInfo;

class StateHook : public Object {
public:
    virtual void onCreate(Animator&) {}
    virtual void onEnter(Animator&, const StateInfo&, int /*layer*/) {}
    virtual void onUpdate(Animator&, const StateInfo&, int /*layer*/) {}
    virtual void onExit(Animator&, const StateInfo&, int /*layer*/) {}
    // For the hooks of a group of states.
    virtual void onGroupEnter(Animator&, int /*groupHash*/) {}
    virtual void onGroupExit(Animator&, int /*groupHash*/) {}
    virtual void onDestroy() {}

    static void describe(Describe<StateHook>&);
};

}
