// An animation that others start by name and wait for, whatever makes it: an animator's state or trigger, a tweener, a
// timed switch of nodes.
//
//   icon->addAnimationCallback({this, &Panel::onShown}, "ShowAnim");
//   icon->startAnimation("ShowAnim");
//
// A callback is called once. One that can't start ends at once, so nobody waits for ever.
#pragma once

#include "engine/motion/Animator.h"
#include "ui/tweens/UITweener.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class IAnimatableBehaviour {
public:
    virtual ~IAnimatableBehaviour() = default;
    virtual bool isAnimationRunned() const = 0;
    virtual void startAnimation(const std::string& name = {}) = 0;
    virtual void stopAnimation(const std::string& name = {}) = 0;
    virtual void addAnimationCallback(Action<> callback,
                                      const std::string& name = {}) = 0; // instead of the one before
};

class AbstractAnimatableBehaviour : public Scriptlet, public virtual IAnimatableBehaviour {
public:
    bool isAnimationRunned() const override { return isRunning_; }
    void startAnimation(const std::string& name = {}) override;
    void stopAnimation(const std::string& name = {}) override;
    void addAnimationCallback(Action<> callback, const std::string& name = {}) override;
    static void describe(Describe<AbstractAnimatableBehaviour>&);

protected:
    virtual bool start(const std::string& name) = 0; // false: it can't
    virtual void stop() {}
    // Tells whoever waits. Without a name: for the one that was started.
    void end(const std::string& name = {});

    bool isRunning_ = false;

private:
    std::map<std::string, Action<>> callbacks_; // the one without a name is for all others
    std::string started_;
};

// Plays the state of that name. The state tells its end by AnimatablePopupBehaviour.
class AnimatableStateScriptlet : public AbstractAnimatableBehaviour {
public:
    static void describe(Describe<AnimatableStateScriptlet>&);

protected:
    bool start(const std::string& name) override;
};

class AnimatableTriggerScriptlet : public AbstractAnimatableBehaviour {
public:
    static void describe(Describe<AnimatableTriggerScriptlet>&);

protected:
    bool start(const std::string& name) override;
};

// The animator on its node, which is on while it plays.
class OneAnimationAnimatableBehaviour : public AbstractAnimatableBehaviour {
public:
    static void describe(Describe<OneAnimationAnimatableBehaviour>&);

protected:
    bool start(const std::string& name) override;
    void stop() override;
};

class TweenAnimatableBehaviour : public AbstractAnimatableBehaviour {
public:
    Ref<UITweener> tweener;
    static void describe(Describe<TweenAnimatableBehaviour>&);

protected:
    bool start(const std::string& name) override;
};

class DelayAnimatableBehaviour : public AbstractAnimatableBehaviour {
public:
    float animationTime = 0.2f; // seconds
    OnOffObjects animationObjects;
    bool ignoreTimeScale = false;
    static void describe(Describe<DelayAnimatableBehaviour>&);

protected:
    bool start(const std::string& name) override;
    void stop() override { animationObjects.off(); }
};

// On a state of an animator: its end is the end of the animation on the animator's node.
class AnimatablePopupBehaviour : public StateHook {
public:
    void onExit(Animator& animator, const StateInfo& state, int layer) override;
    static void describe(Describe<AnimatablePopupBehaviour>&);
};

// Likewise, its beginning.
class AnimatableStopOnEnterPopupBehaviour : public StateHook {
public:
    void onEnter(Animator& animator, const StateInfo& state, int layer) override;
    static void describe(Describe<AnimatableStopOnEnterPopupBehaviour>&);
};

}
