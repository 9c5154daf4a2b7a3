/*
 * Treats all the sprites under a node as one picture, whose opacity and height are tweened
 * independently. The renderers are gathered on first use, inactive ones included, and the setters
 * and the alpha tween go through that list. Animations run in steplets: isAnimationRunning_ makes
 * a later play wait until the current one has ended or the view was disabled.
 */
#include "lobby/states/IsoStaticStateView.h"

namespace game {

DESCRIBE(IsoStaticStateView) {
    d.base<Scriptlet>();
    d.field("mainAnimator", &IsoStaticStateView::mainAnimator);
}

const std::vector<Ref<SpriteRenderer>>& IsoStaticStateView::renderers() {
    // Once filled, the list is kept, so renderers added to the node afterwards aren't in it.
    if (renderers_.empty()) renderers_ = node()->allInChildren<SpriteRenderer>(Inactive::Include);
    return renderers_;
}

void IsoStaticStateView::setColor(const Colour& colour) {
    for (auto& renderer : renderers()) renderer->colour = colour;
}

void IsoStaticStateView::setAlpha(float alpha) {
    for (auto& renderer : renderers()) renderer->colour.a = alpha;
}

Colour IsoStaticStateView::getColor() { return mainRenderer() ? mainRenderer()->colour : Colour(); }

void IsoStaticStateView::disable() { node()->setActive(false); }

void IsoStaticStateView::enableAnimators(bool value) {
    for (auto& animator : node()->allInChildren<Animator>(Inactive::Include)) animator->setEnabled(value);
}

void IsoStaticStateView::tweenAlpha(float from, float to, float duration, Action<> onComplete, Easing curve) {
    // The old fade ends first, so that it can't write over the starting alpha. The node is
    // activated because disable may have switched it off, and a negative duration counts as 0.
    alphaTween_.cancel();
    node()->setActive(true);
    setAlpha(from);
    alphaTween_ =
        Tween::value(node(), from, to, std::max(duration, 0.f), {this, &IsoStaticStateView::setAlpha})
            .ease(std::move(curve))
            .onComplete(std::move(onComplete));
}

void IsoStaticStateView::tweenLocalY(float to, float duration, Action<> onComplete, Easing easing) {
    moveTween_ =
        Tween::moveLocalY(node(), to, duration).ease(std::move(easing)).onComplete(std::move(onComplete));
}

void IsoStaticStateView::cancelTweens(bool doCallback) {
    // Both tweens stop either way; the flag only decides whether their callbacks still run.
    for (Tween* tween : {&alphaTween_, &moveTween_})
        tween->cancel(doCallback ? Completions::Run : Completions::Skip);
}

void IsoStaticStateView::doCrossfade(const std::string& stateName, Ref<Animator> animator,
                                     Action<> onAnimationCompleted) {
    startSteplet(
        play(stateName, animator ? std::move(animator) : mainAnimator, std::move(onAnimationCompleted)));
}

Steplet IsoStaticStateView::play(std::string stateName, Ref<Animator> animator,
                                 Action<> onAnimationCompleted) {
    while (isAnimationRunning_) co_yield nullptr;
    // Without an animator nothing is marked as running, and the callback follows at once.
    isAnimationRunning_ = bool(animator);
    // An animator already in this state isn't restarted: only the rest of the clip is waited for,
    // and none if its time has reached 1.
    if (animator && !animator->state(0).is(stateName)) {
        animator->rebind();
        co_yield nullptr;
        animator->play(stateName, 0);
        // The wait below ends as soon as the state isn't the wanted one, so the animator first
        // gets a turn to enter it.
        co_yield nullptr;
    }
    while (animator && animator->state(0).is(stateName) && animator->state(0).time < 1) co_yield nullptr;
    // Cleared before the callback, so that a play started from there needn't wait for this one.
    isAnimationRunning_ = false;
    onAnimationCompleted();
}

// A play that is cut off here counts as ended.
void IsoStaticStateView::onDisable() { isAnimationRunning_ = false; }

}
