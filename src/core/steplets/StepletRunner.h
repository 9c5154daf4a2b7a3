// Runs routines and delayed calls for code that has no component of its own, or one that is often switched off.
//
// instance() belongs to the current scene: what it runs ends with the scene, and pending calls are dropped.
// immortalInstance() lives until the program ends.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class StepletRunner : public Scriptlet {
public:
    static Ref<StepletRunner> instance();
    static Ref<StepletRunner> immortalInstance();

    StartedSteplet runSteplet(Steplet routine) { return startSteplet(std::move(routine)); }

    // After that many frames; at once if there are none to wait.
    void waitFewFramesAndDo(Action<> action, int frames);
    void waitForEndOfFrameAndDo(Action<> action);

    // In seconds of game time, or of real time: always in a later frame.
    void delayedCall(Action<> action, double seconds, bool ignoreTimeScale = false);
    // After that many frames; at once if there are none to wait.
    void delayedCall(Action<> action, int frames);
    // Drops every pending delayed call of an equal action on this runner.
    void cancelDelayedCall(const Action<>& action);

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
