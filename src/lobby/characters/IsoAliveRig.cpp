/*
 * Drives a body through animator triggers and learns from the animator's state events when an
 * action or a cancel is over. A request is kept in action_ or cancel_, the trigger is set, and
 * onAnimStateEntered() or onSubMachineEntered() later updates isIdle_ and isLoop_ and calls back.
 * Callbacks are taken out of their member before they run, so that they can ask for the next
 * action. Looks go another way: setState() finds an entry of viewStatesList and applyState() puts
 * it on the mesh, which init() must have found before.
 */
#include "lobby/characters/IsoAliveRig.h"

#include "app/bundles/AssetBundleChooser.h"
#include "core/log/DebugConsole.h"
#include "engine/draw/Particles.h"
#include "engine/motion/Tween.h"
#include "lobby/characters/AnimStateEventBehaviour.h"
#include "lobby/characters/AnimatorTransformCompensator.h"
#include "lobby/characters/BranchAnimatorsContainer.h"
#include "ui/bundles/AnimReplacementContainer.h"
#include "ui/view/AnimationOverridesLoader.h"

namespace game {

namespace {

constexpr const char *cancelTrigger = "cancel", *idleTrigger = "gotoBasicIdle", *walk = "walk",
                     *inConversation = "inConversation", *talkingWithNPC = "isTalkingWithNPC",
                     *talkingWithPlayer = "isTalkingWithPlayer", *baseIdle = "IdleSubtree.BaseIdle";

// Tied to no node, so the call does not depend on the body that is just being switched off.
void callLater(Action<> action) { Tween::call({}, 0, std::move(action)).realTime(); }

}

DESCRIBE(IsoAliveViewState) {
    d.field("stateName", &IsoAliveViewState::stateName);
    d.field("activeSceneNodes", &IsoAliveViewState::activeSceneNodes);
    d.field("overrideTexture", &IsoAliveViewState::overrideTexture);
    d.field("stateTexture", &IsoAliveViewState::stateTexture);
    d.field("showParticlesOnAppear", &IsoAliveViewState::showParticlesOnAppear);
    d.field("isSignificant", &IsoAliveViewState::isSignificant);
    d.field("transitionTo", &IsoAliveViewState::transitionTo);
    d.field("transitionMaterial", &IsoAliveViewState::transitionMaterial);
    d.field("transitionTime", &IsoAliveViewState::transitionTime);
}
DESCRIBE(LodsObject) {
    d.field("lowLOD", &LodsObject::lowLOD);
    d.field("highLOD", &LodsObject::highLOD);
}
DESCRIBE(IsoAliveRig) {
    d.base<Scriptlet>();
    d.field("animator", &IsoAliveRig::animator);
    d.field("transformCompensator", &IsoAliveRig::transformCompensator);
    d.field("shadowFollowTarget", &IsoAliveRig::shadowFollowTarget);
    d.field("defaultState", &IsoAliveRig::defaultState);
    d.field("allSwitchableSceneNodes", &IsoAliveRig::allSwitchableSceneNodes);
    d.field("viewStatesList", &IsoAliveRig::viewStatesList);
    d.field("lodsObjects", &IsoAliveRig::lodsObjects);
    d.field("triggerStatePairList", &IsoAliveRig::triggerStatePairList);
    d.field("particles", &IsoAliveRig::particles);
}

// The spawner switches the body on before it has a bearer, so the bind() in onEnable() did nothing
// then and is made up for here.
void IsoAliveRig::init(Bearer bearer) {
    bearer_ = std::move(bearer);
    bind();
    bool isHigh = AssetBundleChooser::instance()->chosenVariant() == "hd";
    for (LodsObject& lods : lodsObjects) {
        lods.lowLOD->setActive(!isHigh);
        lods.highLOD->setActive(isHigh);
    }
    // The first pair stands for the whole body: its shown half gives the renderer that
    // applyState() works on. Without pairs the whole node is searched.
    auto shown = lodsObjects.empty() ? node() : isHigh ? lodsObjects[0].highLOD : lodsObjects[0].lowLOD;
    mesh_ = shown->inChildren<Renderer>(Inactive::Include);
}

void IsoAliveRig::initAnimationLoader() {
    auto replacements = AnimReplacementContainer::instance();
    if (!replacements) return;
    // The deleter does nothing, because the container is not the loader's to destroy.
    std::shared_ptr<IAnimationOverridesContainer> container(replacements.get(), [](auto*) {});
    animationLoader_ = std::make_shared<AnimationOverridesLoader>(animator, container);
    animationLoader_->load();
}

void IsoAliveRig::bind() {
    if (!bearer_.node) return;
    if (bearer_.branchAnimators) bearer_.branchAnimators->init(animator);
    if (transformCompensator)
        transformCompensator->init(bearer_.node, bearer_.rotatableBody, bearer_.posComp, animator);
}

void IsoAliveRig::onEnable() {
    if (!animator) return;
    // Needed at each switching on, as onDisable() has released both helpers.
    bind();
    for (auto& hook : animator->hooks<AnimStateEventBehaviour>())
        listen(hook->stateEntered, {this, &IsoAliveRig::onAnimStateEntered});
    for (auto& hook : animator->hooks<AnimSubMachineEventBehaviour>())
        listen(hook->subMachineEntered, {this, &IsoAliveRig::onSubMachineEntered});
}

// Whoever waits for a body that is switched off hears of it all the same.
void IsoAliveRig::onDisable() {
    if (action_) callLater(std::exchange(action_, {})->onComplete);
    if (cancel_) callLater(*std::exchange(cancel_, {}));
    if (!animator) return;
    if (transformCompensator) transformCompensator->deInit(animator);
    if (bearer_.branchAnimators) bearer_.branchAnimators->deInit(animator);
}

// Reports in one of three ways: at once when the way is skipped to a known pose, a little later
// when the animator lacks the trigger, and otherwise when the animator comes to rest.
void IsoAliveRig::setActionTrigger(const std::string& triggerName, Action<> onComplete, bool skipWay) {
    if (action_) {
        DebugConsole::log("Last action is not completed, new trigger: " + triggerName, LogType::Error);
        // The earlier action is dropped without its callback. Its trigger is taken back, or the
        // animator could still follow it after the new one.
        animator->resetTrigger(action_->trigger);
    }
    action_.reset();
    auto end = std::ranges::find(triggerStatePairList, triggerName, &TriggerClipNamePair::trigger);
    if (skipWay && end != triggerStatePairList.end()) {
        animator->play(end->stateName);
        // Set before the callback, which thus already finds the body out of its idle.
        isIdle_ = false;
        return onComplete();
    }
    if (!animator->has(triggerName)) { // nothing would ever report
        DebugConsole::log(bearer_.name + " can't " + triggerName, LogType::Error);
        return callLater(std::move(onComplete));
    }
    action_ = {std::move(onComplete), triggerName};
    animator->setTrigger(triggerName);
    // An idle is left through the cancel trigger. Unlike in leaveIdle(), isIdle_ stays true until
    // the animator reports a state, and by that cancel() recognises an action that has not begun.
    if (isIdle_) animator->setTrigger(cancelTrigger);
}

bool IsoAliveRig::leadsToPose(const std::string& triggerName) const {
    return std::ranges::count(triggerStatePairList, triggerName, &TriggerClipNamePair::trigger) > 0;
}

// Uses the same slot as setActionTrigger(), so completeAction() reports it once the trigger is
// taken and the body rests. An action still pending is replaced and its callback is not called.
void IsoAliveRig::goToBaseIdleSmooth(Action<> onComplete) {
    action_ = {std::move(onComplete), idleTrigger};
    animator->setTrigger(idleTrigger);
}

// The flag is cleared along with the trigger, so two setters in a row send one cancel, not two. A
// second one could stay set and end the next state too early.
void IsoAliveRig::leaveIdle() {
    if (std::exchange(isIdle_, false)) animator->setTrigger(cancelTrigger);
}
void IsoAliveRig::setTrigger(const std::string& name) {
    animator->setTrigger(name);
    leaveIdle();
}
void IsoAliveRig::setBool(const std::string& name, bool value) {
    animator->setBool(name, value);
    leaveIdle();
}
void IsoAliveRig::setInteger(const std::string& name, int value) {
    animator->setInt(name, value);
    leaveIdle();
}
// Leaves the idle running, unlike the setters above.
void IsoAliveRig::setFloat(const std::string& name, float value) { animator->setFloat(name, value); }

// A trigger that is still set has not been taken by the animator, so the report belongs to an
// earlier state and the action goes on waiting.
void IsoAliveRig::completeAction() {
    if (!action_ || !isStarted(*action_)) return;
    auto onComplete = std::move(action_->onComplete);
    action_.reset();
    onComplete();
}

// A state that does not loop is just a stage on the way and completes nothing. If cancel() came
// while somebody was still sitting down, it could merely be stored; the trigger that ends the
// sitting is sent here, once the loop is reached, and onSubMachineEntered() reports the cancel
// when the idle group follows.
void IsoAliveRig::onAnimStateEntered(Ref<AnimStateEventBehaviour> state) {
    isIdle_ = false;
    isLoop_ = state->isLooped;
    if (!isLoop_) return;
    if (cancel_) return animator->setTrigger(cancelTrigger); // it came on the way here
    completeAction();
}

// A pending cancel goes before the action. An action whose trigger is not taken yet survives it
// and is completed by a later report.
void IsoAliveRig::onSubMachineEntered(Ref<AnimSubMachineEventBehaviour> group) {
    isIdle_ = group->isIdleSubTree;
    isLoop_ = group->hasLoopedState;
    if (isIdle_ && cancel_) {
        if (action_ && isStarted(*action_)) action_.reset(); // that is what was cancelled
        auto onCancel = *std::exchange(cancel_, {});
        return onCancel();
    }
    if (isIdle_ || isLoop_) completeAction();
}

// Answers at once if a cancel is already pending, the body is switched off or it is idle.
// Otherwise the callback waits in cancel_ for the idle group.
void IsoAliveRig::cancel(Action<> onCancel) {
    if (cancel_ || !isActive()) return onCancel();
    if (isIdle_) {
        if (action_) { // not begun yet
            animator->resetTrigger(action_->trigger);
            action_.reset();
        }
        return onCancel();
    }
    cancel_ = std::move(onCancel);
    if (!isLoop_) return; // it ends by itself
    // Walking is held by a bool rather than begun by a trigger, so clearing the bool is what ends
    // it.
    if (animator->getBool(walk))
        animator->setBool(walk, false);
    else
        animator->setTrigger(cancelTrigger);
}

// The pending action leads to its pose if triggerStatePairList has one, else to the base idle. A
// gesture counts as under way when its trigger is taken and no pose belongs to it; then the
// animator is left alone, but the action is forgotten and its end is not reported.
void IsoAliveRig::skipAction() {
    auto action = std::exchange(action_, {});
    auto cancelled = std::exchange(cancel_, {});
    auto pose =
        std::ranges::find(triggerStatePairList, action ? action->trigger : "", &TriggerClipNamePair::trigger);
    bool hasPose = pose != triggerStatePairList.end();
    bool isGesture = action && isStarted(*action) && !hasPose;
    if (isActive() && (action || cancelled) && !isGesture) {
        // Triggers not yet taken would pull the body out of the new state right after the jump.
        if (action) animator->resetTrigger(action->trigger);
        animator->resetTrigger(cancelTrigger);
        animator->play(hasPose ? pose->stateName : baseIdle);
        isIdle_ = !hasPose;
    }
    // Whoever cancelled is told in each case, even while a gesture plays on.
    if (cancelled) callLater(std::move(*cancelled));
}

// In "IdleSubtree.LookUp" at time 0.4 it gives that name and 0.4, so another body can go on from
// the same point. In a state outside the list it gives the base idle from its start.
std::pair<std::string, float> IsoAliveRig::getHardCancelIdleInfo() const {
    StateInfo state = animator->state();
    for (const char* idle :
         {"IdleSubtree.TalkWithPlayer", "IdleSubtree.TalkWithNPC", "IdleSubtree.LookUp", baseIdle})
        if (state.is(idle)) return {idle, float(state.time)};
    return {baseIdle, 0.f};
}

// Neither the action's callback nor the cancel's is called.
void IsoAliveRig::hardCancel(const std::string& idleStateName, float normalizedTime) {
    action_.reset();
    cancel_.reset();
    // Leftover triggers would move the body on after the jump. The other parameters are written
    // back with the value listed for them, those that are not bools as floats.
    for (auto& parameter : animator->parameters()) {
        using enum Controller::Kind;
        if (parameter.kind == Trigger)
            animator->resetTrigger(parameter.name);
        else if (parameter.kind == Bool)
            animator->setBool(parameter.name, parameter.value != 0);
        else
            animator->setFloat(parameter.name, float(parameter.value));
    }
    if (isActive()) animator->play(idleStateName, 0, normalizedTime);
    isIdle_ = true;
}

Steplet IsoAliveRig::doCrossfade(std::string stateName, float duration, Action<> onComplete,
                                 bool isWaitAnim) {
    while (action_) co_yield nullptr;
    // An unknown state still leads to onComplete(), one step later, so the caller does not hang.
    if (!animator->crossFade(stateName, duration)) {
        co_yield nullptr;
        co_return onComplete();
    }
    co_yield nullptr;
    if (isWaitAnim) {
        while (animator->inTransition()) co_yield nullptr;
        // Ends when the animator has moved to another state or this one has played through once,
        // at time 1. The second condition is what ends the wait in a state that is never left by
        // itself.
        int state = animator->state().hash;
        while (animator->state().hash == state && animator->state().time < 1) co_yield nullptr;
    }
    co_yield nullptr;
    onComplete();
}

// Drops a pending action without its callback. The wait itself is not kept in action_, so cancel()
// and skipAction() do not shorten it.
Steplet IsoAliveRig::doWait(Action<> onComplete, float seconds) {
    if (action_) DebugConsole::log("Last action is not completed", LogType::Error);
    action_.reset();
    co_yield Seconds{seconds};
    onComplete();
}

bool IsoAliveRig::setState(const std::string& stateName, float duration) {
    auto state = std::find_if(viewStatesList.rbegin(), viewStatesList.rend(),
                              [&](auto& one) { return one.stateName == stateName; });
    if (state != viewStatesList.rend()) {
        applyState(*state, duration);
        return true;
    }
    DebugConsole::log("Failed to find IsoAliveViewState: " + stateName + " | isoAlive: " + bearer_.name +
                          " | rig: " + node()->name,
                      LogType::Error, true);
    return false;
}

// The duration of 0 puts the look on at once, even if it has a transition material.
bool IsoAliveRig::setStateOrDefault(const std::string& stateName) {
    if (!stateName.empty()) return setState(stateName, 0);
    if (!defaultState.empty()) return setState(defaultState, 0);
    DebugConsole::log("DefaultState is null or empty " + node()->name, LogType::Error);
    return false;
}

// A time of 0 swaps the texture at once, above 0 it is the length of the blend, and below 0 the
// look's own transitionTime counts: with -1 and a transitionTime of 0.5 the blend takes 0.5.
// Without a transition material there is no blend at any time.
void IsoAliveRig::applyState(const IsoAliveViewState& state, float time) {
    if (!mesh_) return DebugConsole::log("Apply state failed\nObject: " + node()->name, LogType::Error);
    auto playParticles = [this](bool isPlaying) {
        for (auto& emitter : particles)
            if (emitter) isPlaying ? emitter->play() : emitter->stop();
    };
    if (state.overrideTexture && time != 0 && state.transitionMaterial) {
        mesh_->materials = {state.transitionMaterial};
        // Read after the swap, so that the tween works on the material the mesh now has. That
        // material stays on after the blend.
        auto material = mesh_->material();
        if (state.showParticlesOnAppear) playParticles(true);
        Tween::value(node(), 0, 1, time > 0 ? time : state.transitionTime,
                     {this, [material](float share) { material->setFloat("_DiffuseSwitcher", share); }})
            .onComplete({this, [material, playParticles, texture = state.stateTexture] {
                             material->texture = texture;
                             playParticles(false);
                         }});
    } else if (state.overrideTexture && mesh_->material()) {
        mesh_->material()->texture = state.stateTexture;
    }
    // Switchable parts that the look does not name are switched off, at once, even while the
    // texture still blends.
    for (auto& part : allSwitchableSceneNodes)
        if (part)
            part->setActive(std::ranges::find(state.activeSceneNodes, part) != state.activeSceneNodes.end());
    // These point into viewStatesList, so the list must not grow or be replaced once a look has
    // been applied.
    currentState_ = &state;
    if (state.isSignificant) lastSignificantState_ = &state;
}

// The pending action is reported at once, as the jump cuts it off.
void IsoAliveRig::onRigChanged(float transitStateTime) {
    if (action_) std::exchange(action_, {})->onComplete();
    isIdle_ = false;
    // The transit state counts as a loop, so a cancel() sends the trigger instead of waiting for
    // an end.
    isLoop_ = true;
    animator->play("TransitIdle", -1, transitStateTime);
}

void IsoAliveRig::startExitFromTransitState() { animator->setTrigger(cancelTrigger); }

Steplet IsoAliveRig::waitForTransitionSteplet() {
    auto changing = animator; // it may be gone before
    // Gives the animator one step to begin the transition before it is asked about it.
    co_yield nullptr;
    while (changing && changing->inTransition()) co_yield nullptr;
}

void IsoAliveRig::onConversationStarted() { animator->setBool(inConversation, true); }

void IsoAliveRig::onConversationEnded() {
    onEntry(false, false);
    animator->setBool(inConversation, false);
}

void IsoAliveRig::onEntry(bool isTalkingWithNPC, bool isTalkingWithPlayer) {
    animator->setBool(talkingWithNPC, isTalkingWithNPC);
    animator->setBool(talkingWithPlayer, isTalkingWithPlayer);
}

}
