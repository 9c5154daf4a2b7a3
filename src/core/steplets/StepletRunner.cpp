/*
 * Runs an action after a wait by starting a routine that yields the wait and then calls the
 * action. Delayed calls are also entered in calls_, where cancelDelayedCall finds their routines.
 * The two methods that wait for frames or the end of a frame make no entry, so their actions can't
 * be cancelled that way.
 */
#include "core/steplets/StepletRunner.h"

#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(StepletRunner) { d.base<Scriptlet>(); }

Ref<StepletRunner> StepletRunner::create() {
    return SceneNode::create("StepletRunner")->add<StepletRunner>();
}

Ref<StepletRunner> StepletRunner::instance() {
    static Ref<StepletRunner> ofScene;
    // The static reference is tested at each request, so a runner that went with its scene is
    // replaced by a new one.
    if (!ofScene) ofScene = create();
    return ofScene;
}

Ref<StepletRunner> StepletRunner::immortalInstance() {
    static Ref<StepletRunner> immortal;
    if (!immortal) {
        immortal = create();
        immortal->node()->keepAcrossScenes();
    }
    return immortal;
}

static Steplet frames(int count) {
    // A count of 0 or less yields nothing, so the action isn't held up.
    for (; count > 0; --count) co_yield nullptr;
}
static Steplet waitAndDo(Value wait, Action<> action) {
    co_yield wait;
    action();
}

void StepletRunner::waitFewFramesAndDo(Action<> action, int count) {
    startSteplet(waitAndDo(frames(count), std::move(action)));
}
void StepletRunner::waitForEndOfFrameAndDo(Action<> action) {
    startSteplet(waitAndDo(EndOfFrame{}, std::move(action)));
}

void StepletRunner::delayedCall(Action<> action, double seconds, bool ignoreTimeScale) {
    callAfter(ignoreTimeScale ? Value(RealSeconds{seconds}) : Value(Seconds{seconds}), std::move(action));
}
void StepletRunner::delayedCall(Action<> action, int count) { callAfter(frames(count), std::move(action)); }

void StepletRunner::callAfter(Value wait, Action<> action) {
    // The entry is made before its routine because callLater needs the iterator. It stays valid
    // while other entries come and go, as iterators of a std::list do.
    auto call = calls_.insert(calls_.end(), {std::move(action), {}});
    call->steplet = callLater(std::move(wait), call);
    startSteplet(call->steplet);
}
Steplet StepletRunner::callLater(Value wait, Calls::iterator call) {
    co_yield wait;
    // The action is taken out and its entry erased before the call, so the action can schedule or
    // cancel others without meeting its own finished entry.
    Action<> action = std::move(call->action);
    calls_.erase(call);
    action();
}

void StepletRunner::cancelDelayedCall(const Action<>& action) {
    Calls cancelled;
    for (auto next = calls_.begin(); next != calls_.end();) {
        // The step forward comes before the splice, after which this entry's successor would be
        // one in the other list.
        auto call = next++;
        if (call->action == action) cancelled.splice(cancelled.end(), calls_, call);
    }
    // Routines are stopped only after all matches have left calls_, so the walk above is never
    // disturbed by a stop.
    for (Pending& call : cancelled) stopSteplet(call.steplet);
}

}
