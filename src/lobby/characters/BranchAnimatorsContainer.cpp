/*
 * Lets the states of one animator drive animators of other nodes, which are found by name. A
 * registrator enters its node's animator in a container above it while enabled, and init() hands
 * that container to the hooks of the driving animator. A hook looks up its animator on entry, so
 * registration and init() must come before; its updates then blend that animator to the named
 * state.
 */
#include "lobby/characters/BranchAnimatorsContainer.h"

#include "core/log/DebugConsole.h"
#include "engine/motion/Animator.h"

namespace game {

DESCRIBE(BranchAnimatorsContainer) { d.base<Scriptlet>(); }
DESCRIBE(BranchAnimatorRegistrator) { d.base<Scriptlet>(); }
DESCRIBE(BranchAnimStateBehaviour) {
    d.base<StateHook>();
    d.field("branchObjectName", &BranchAnimStateBehaviour::branchObjectName);
    d.field("branchAnimName", &BranchAnimStateBehaviour::branchAnimName);
    d.field("durationTime", &BranchAnimStateBehaviour::durationTime);
}

void BranchAnimatorsContainer::registerBrunchAnimator(const std::string& name, Ref<Animator> animator) {
    // The first animator under a name stays; a later one is logged and not added.
    if (std::ranges::any_of(branchAnimators_, [&](auto& entry) { return entry.first == name; }))
        return DebugConsole::log("Animator already exists: " + name);
    branchAnimators_.emplace_back(name, std::move(animator));
}

void BranchAnimatorsContainer::unregisterBrunchAnimator(const std::string& name) {
    std::erase_if(branchAnimators_, [&](auto& entry) { return entry.first == name; });
}

Ref<Animator> BranchAnimatorsContainer::getAnimator(const std::string& name) const {
    for (auto& [known, animator] : branchAnimators_)
        if (known == name) return animator;
    throw Error("No this object in list:: " + name);
}

void BranchAnimatorsContainer::init(const Ref<Animator>& animator) {
    if (!animator) return;
    // The hooks keep this reference until deInit() is called with the same animator.
    for (auto& hook : animator->hooks<BranchAnimStateBehaviour>()) hook->branchAnimators = this;
}

void BranchAnimatorsContainer::deInit(const Ref<Animator>& animator) {
    if (!animator) return;
    for (auto& hook : animator->hooks<BranchAnimStateBehaviour>()) hook->branchAnimators = {};
}

void BranchAnimatorRegistrator::onCreate() {
    animatorsContainer_ = node()->inParents<BranchAnimatorsContainer>();
    animator_ = node()->get<Animator>();
}

void BranchAnimatorRegistrator::onEnable() {
    if (animatorsContainer_ && animator_)
        animatorsContainer_->registerBrunchAnimator(node()->name, animator_);
}

void BranchAnimatorRegistrator::onDisable() {
    if (animatorsContainer_) animatorsContainer_->unregisterBrunchAnimator(node()->name);
}

void BranchAnimStateBehaviour::onEnter(Animator&, const StateInfo&, int) {
    // A name that isn't registered throws out of the state's entry. Without a container
    // branchAnimator_ stays empty and onUpdate() does nothing.
    if (branchAnimators) branchAnimator_ = branchAnimators->getAnimator(branchObjectName);
}

void BranchAnimStateBehaviour::onUpdate(Animator& animator, const StateInfo&, int layer) {
    // Waits while either animator blends. This runs in every update, and the same cross-fade could
    // otherwise be asked for again while it is still under way.
    if (!branchAnimator_ || animator.inTransition(layer) || branchAnimator_->inTransition()) return;
    // Compared in every update and not just on entry, so the animator is brought back if something
    // else has led it out of the named state.
    if (!branchAnimator_->state().is(branchAnimName))
        branchAnimator_->crossFade(branchAnimName, durationTime);
}

}
