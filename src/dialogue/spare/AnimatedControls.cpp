/*
 * Shows and hides a panel by firing triggers on an animator at or above it. The visible flag lets
 * a trigger fire only on a change, and the steplet of a running hide is kept so that showing the
 * panel can cancel it.
 */
#include "dialogue/spare/AnimatedControls.h"

#include "core/steplets/StepletRunner.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(AnimatedControls::AnimationTransitions) {
    d.field("showTrigger", &AnimatedControls::AnimationTransitions::showTrigger);
    d.field("hideTrigger", &AnimatedControls::AnimationTransitions::hideTrigger);
}

bool AnimatedControls::fire(const std::string& trigger) {
    auto animator = panel ? panel->node()->inParents<Animator>() : nullptr;
    if (!animator || trigger.empty()) return false;
    animator->setTrigger(trigger);
    return true;
}

void AnimatedControls::showPanel() {
    // A hide still under way would otherwise switch off the panel that is being shown.
    hiding_.stop();
    if (panel) panel->node()->setActive(true);
    if (!std::exchange(isVisible_, true)) fire(animationTransitions.showTrigger);
}

void AnimatedControls::hidePanel(Action<> onHidden) {
    if (std::exchange(isVisible_, false) && fire(animationTransitions.hideTrigger)) {
        hiding_ = StepletRunner::immortalInstance()->runSteplet(
            waitAndDisable(panel->node()->inParents<Animator>(), panel->node(), std::move(onHidden)));
    } else if (!hiding_.isRunning()) {
        // Nothing is there to wait for: the panel was already hidden or no trigger could be fired.
        if (panel) panel->node()->setActive(false);
        onHidden();
    }
}

Steplet AnimatedControls::waitAndDisable(Ref<Animator> animator, Ref<SceneNode> panel, Action<> onHidden) {
    // The trigger does not change the state at once, so the old hash is kept to notice the change.
    // The wait for it is limited to `patience` in real time, in case the state stays the same.
    int before = animator->state().hash;
    double end = Time::real() + patience;
    while (animator && animator->state().hash == before && Time::real() < end) co_yield nullptr;
    // By now the state is normally the hiding one, and its length is waited out before the panel
    // goes.
    if (animator) co_yield Seconds{animator->state().length};
    if (panel) panel->setActive(false);
    onHidden();
}

}
