// The body of a person of the island: a doll, the animator that moves it, and how it looks at present.
//
// Nobody else talks to the animator about actions. An action ends when the animator comes to rest: in its group of idle
// states, or in a state that loops (somebody sits, somebody hammers) until cancel(). One action and one cancel may be
// pending at a time. A report counts only for the action whose trigger the animator has taken.
#pragma once

#include "core/game.h"
#include "engine/motion/Animator.h"
#include "lobby/characters/IsoAliveViewState.h"

namespace engine {
class Particles;
class Renderer;
}

namespace game {

class AnimationOverridesLoader;
class AnimatorTransformCompensator;
class AnimStateEventBehaviour;
class AnimSubMachineEventBehaviour;
class BranchAnimatorsContainer;

class IsoAliveRig : public Scriptlet {
public:
    // Whose body it is.
    struct Bearer {
        std::string name;
        Ref<SceneNode> node, rotatableBody, posComp;
        Ref<BranchAnimatorsContainer> branchAnimators;
    };

    Ref<Animator> animator;
    Ref<AnimatorTransformCompensator> transformCompensator;
    Ref<SceneNode> shadowFollowTarget; // the shadow lies below it
    std::string defaultState;
    std::vector<Ref<SceneNode>> allSwitchableSceneNodes;
    std::vector<IsoAliveViewState> viewStatesList; // of two with the same name the later one counts
    std::vector<LodsObject> lodsObjects;
    std::vector<TriggerClipNamePair> triggerStatePairList;
    std::vector<Ref<Particles>> particles;

    void init(Bearer bearer);
    void initAnimationLoader(); // takes in the clips that bundles bring
    bool isIdle() const { return isIdle_; }

    // With `skipWay` it is at once in the state where the trigger leads.
    void setActionTrigger(const std::string& triggerName, Action<> onComplete, bool skipWay = false);
    bool leadsToPose(const std::string& triggerName) const; // that lasts
    // It is at once where the pending action or cancel leads; only a gesture under way goes on. Nobody hears of the action.
    void skipAction();
    void goToBaseIdleSmooth(Action<> onComplete);
    // These also end an idle.
    void setTrigger(const std::string& name);
    void setBool(const std::string& name, bool value);
    void setInteger(const std::string& name, int value);
    void setFloat(const std::string& name, float value);

    void cancel(Action<> onCancel); // told when the body is in an idle again
    // An idle state, and how far it has got: where a hard cancel leads.
    std::pair<std::string, float> getHardCancelIdleInfo() const;
    void hardCancel(const std::string& idleStateName, float normalizedTime); // forgets what is pending

    // Routines for the person to run. The first waits for the pending action, and with `isWaitAnim` for the end of the
    // state.
    Steplet doCrossfade(std::string stateName, float duration, Action<> onComplete, bool isWaitAnim);
    Steplet doWait(Action<> onComplete, float seconds);

    // Below 0 the change takes as long as the look says. False when there is no such look.
    bool setState(const std::string& stateName, float duration);
    bool setStateOrDefault(const std::string& stateName);
    const IsoAliveViewState* currentState() const { return currentState_; }
    const IsoAliveViewState* lastSignificantState() const { return lastSignificantState_; }

    // When it takes another one's place: first it stands as that one did, then it comes to life.
    void onRigChanged(float transitStateTime);
    void startExitFromTransitState();
    Steplet waitForTransitionSteplet();

    void onConversationStarted();
    void onConversationEnded();
    void onEntry(bool isTalkingWithNPC, bool isTalkingWithPlayer);

    void onEnable() override;
    void onDisable() override;
    static void describe(Describe<IsoAliveRig>&);

private:
    struct Pending {
        Action<> onComplete;
        std::string trigger;
    };

    void onAnimStateEntered(Ref<AnimStateEventBehaviour> state);
    void onSubMachineEntered(Ref<AnimSubMachineEventBehaviour> group);
    void leaveIdle();
    bool isStarted(const Pending& action) const { return !animator->getBool(action.trigger); }
    void completeAction();
    void applyState(const IsoAliveViewState& state, float time);
    void bind();

    Bearer bearer_;
    std::shared_ptr<AnimationOverridesLoader> animationLoader_;
    std::optional<Pending> action_;
    std::optional<Action<>> cancel_;
    bool isIdle_ = false, isLoop_ = false;
    Ref<Renderer> mesh_;
    const IsoAliveViewState *currentState_ = nullptr, *lastSignificantState_ = nullptr;
};

}
