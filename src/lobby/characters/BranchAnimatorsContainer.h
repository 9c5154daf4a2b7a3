// Animators of other things that a person's states move along: a bucket that swings while somebody draws water.
#pragma once

#include "core/game.h"
#include "engine/motion/StateHook.h"
#include "engine/scene/SceneNode.h"

namespace engine {
class Animator;
}

namespace game {

class BranchAnimatorsContainer : public Scriptlet {
public:
    void registerBrunchAnimator(const std::string& name, Ref<Animator> animator);
    void unregisterBrunchAnimator(const std::string& name);
    Ref<Animator> getAnimator(const std::string& name) const; // throws for an unknown name
    void clearBrunchAnimator() { branchAnimators_.clear(); }

    // Gives itself to the states of a person's animator, and takes itself away again.
    void init(const Ref<Animator>& animator);
    void deInit(const Ref<Animator>& animator);

    static void describe(Describe<BranchAnimatorsContainer>&);

private:
    std::vector<std::pair<std::string, Ref<Animator>>> branchAnimators_;
};

// Registers the animator beside it with the container above it, under the name of its node.
class BranchAnimatorRegistrator : public Scriptlet {
public:
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    static void describe(Describe<BranchAnimatorRegistrator>&);

private:
    Ref<BranchAnimatorsContainer> animatorsContainer_;
    Ref<Animator> animator_;
};

// While the state beside it lasts, that thing's animator is in the named state.
class BranchAnimStateBehaviour : public StateHook {
public:
    std::string branchObjectName, branchAnimName;
    float durationTime = 0; // of the blend, as a share of the present state
    Ref<BranchAnimatorsContainer> branchAnimators;

    void onEnter(Animator&, const StateInfo&, int) override;
    void onUpdate(Animator& animator, const StateInfo&, int layer) override;
    void onExit(Animator&, const StateInfo&, int) override { branchAnimator_ = {}; }
    static void describe(Describe<BranchAnimStateBehaviour>&);

private:
    Ref<Animator> branchAnimator_;
};

}
