// Runs routines and delayed calls for code that has no component of its own, or one that is often switched off.
//
// Instance() belongs to the current scene: what it runs ends with the scene, and pending calls are dropped.
// ImmortalInstance() lives until the program ends.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class StepletRunner : public Scriptlet {
public:
    static Ref<StepletRunner> Instance();
    static Ref<StepletRunner> ImmortalInstance();

    Steplet RunSteplet(Steplet routine) { return startSteplet(std::move(routine)); }

    // After that many frames; at once if there are none to wait.
    void WaitFewFramesAndDo(Action<> action, int frames);
    void WaitForEndOfFrameAndDo(Action<> action);

    // In seconds of game time, or of real time: always in a later frame.
    void DelayedCall(Action<> action, double seconds, bool ignoreTimeScale = false);
    // After that many frames; at once if there are none to wait.
    void DelayedCall(Action<> action, int frames);
    // Drops every pending delayed call of an equal action on this runner.
    void CancelDelayedCall(const Action<>& action);

    static void describe(Describe<StepletRunner>& d);

private:
    struct Pending {
        Action<> action;
        Steplet steplet;
    };
    using Calls = std::list<Pending>;

    static Ref<StepletRunner> create();
    void callAfter(Value wait, Action<> action);
    Steplet callLater(Value wait, Calls::iterator call);

    Calls calls_; // oldest first
};

}
