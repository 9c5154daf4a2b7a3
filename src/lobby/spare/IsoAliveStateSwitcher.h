// While an animator is in the state or group beside it, a person of the island looks different: they hold a lantern, say.
#pragma once

#include "core/game.h"
#include "engine/motion/StateHook.h"

namespace game {

class IsoAliveStateSwitcher : public StateHook {
public:
    std::string changingIsoName; // empty: whose animator it is
    std::string stateName;

    void onEnter(Animator& animator, const StateInfo&, int) override { change(animator); }
    void onGroupEnter(Animator& animator, int) override { change(animator); }
    static void describe(Describe<IsoAliveStateSwitcher>&);

private:
    void change(Animator& animator) const;
};

}
