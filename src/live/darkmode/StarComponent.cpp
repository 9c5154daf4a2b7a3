/*
 * Shows a star as unlit or lit with its count of levels, and plays the step when one more is won.
 * animateSetupLvlCount runs the counter and the animator side by side and ends in setupLvlCount,
 * which brings the resting state. Both sides of the wait share isAnimationRunned_: startAnimation
 * sets it, and stopAnimation, called by the animator's event, clears it.
 */
#include "live/darkmode/StarComponent.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "lobby/ports/IPlayButton.h"

namespace game {

DESCRIBE(StarComponent) {
    d.base<Scriptlet>();
    d.field("cursorPosition", &StarComponent::cursorPosition);
    d.field("maxLvl", &StarComponent::maxLvl);
    d.field("animator", &StarComponent::animator);
    d.field("unlit", &StarComponent::unlit);
    d.field("lit", &StarComponent::lit);
    d.field("counter", &StarComponent::counter);
    d.field("counterText", &StarComponent::counterText);
    d.field("showCounterDelay", &StarComponent::showCounterDelay);
    d.call("OnClick", &StarComponent::onClick);
    d.call("StopAnimation", &StarComponent::onAnimated);
}

void StarComponent::setupLvlCount(int currentLvl, bool isShowCounter) {
    if (animator) {
        animator->setBool(lvlComplete, false);
        animator->setInt(starProgress, -1);
    }
    unlit->setActive(currentLvl < maxLvl);
    lit->setActive(currentLvl >= maxLvl);
    // With maxLvl 3 a star at 2 shows "2/3"; at 3 it is full and the counter goes, even if it was
    // asked for.
    isShowCounter&& currentLvl != maxLvl ? showCounter(currentLvl) : hideCounter();
}

// Who needs one level needs no number.
void StarComponent::showCounter(int currentLvl) {
    if (!counter) return;
    counter->setActive(maxLvl > 1);
    counterText->text = Text::format("{0}/{1}", currentLvl, maxLvl);
}

void StarComponent::hideCounter() {
    if (counter) counter->setActive(false);
}

Steplet StarComponent::animateSetupLvlCount(int currentLvl) {
    // For the second of 3 levels this is 1: the counter starts at "1/3" and turns to "2/3" after
    // showCounterDelay.
    int previous = std::max(0, currentLvl - 1);
    if (animator) {
        animator->setBool(lvlComplete, true);
        animator->setBool("isLast", currentLvl >= maxLvl);
    }
    showCounter(previous);
    auto counting = startSteplet(showCounterWithDelay(currentLvl));
    // The first level has 0 before it, which lightStar would skip, so nothingYet is sent instead.
    co_yield lightStar(previous ? previous : nothingYet);
    while (counting.isRunning()) co_yield nullptr;
    // Only now, with counter and animator done, may StarProgress go back to -1 and unlit and lit
    // change places.
    setupLvlCount(currentLvl, true);
}

Steplet StarComponent::showCounterWithDelay(int currentLvl) {
    co_yield Seconds{showCounterDelay};
    showCounter(currentLvl);
}

Steplet StarComponent::lightStar(int value) {
    if (!animator || !value) co_return;
    animator->setInt(starProgress, value);
    startAnimation();
    // Ends with the animator's event, or after 1.5 seconds of real time without it; the flag is
    // then cleared by hand.
    for (double end = Time::real() + longest; isAnimationRunned() && Time::real() < end;) co_yield nullptr;
    isAnimationRunned_ = false;
}

void StarComponent::startAnimation(const std::string&) { isAnimationRunned_ = true; }

void StarComponent::stopAnimation(const std::string&) {
    isAnimationRunned_ = false;
    // The callback is taken out before it is called, so it runs once and may itself set the next
    // one.
    std::exchange(animationCallback_, {})();
}

void StarComponent::addAnimationCallback(Action<> callback, const std::string&) {
    // There is room for one callback: a new one replaces the one before, whatever the name.
    animationCallback_ = std::move(callback);
}

void StarComponent::constellationCompleteAnimation() {
    if (!animator) return;
    animator->setBool(lvlComplete, true);
    animator->setTrigger(constellationComplete);
}

void StarComponent::addCursor(const Ref<SceneNode>& cursor) {
    if (!cursorPosition) return;
    cursor->setParent(cursorPosition);
    cursor->setLocalPosition({});
    cursor->setLocalEuler({});
}

void StarComponent::breathe(bool isBreathing) {
    constexpr double breath = 1.2;
    // An earlier breath is stopped and the size put back to 1 first, so repeated calls don't start
    // from a size in between.
    Tween::cancelAll(unlit);
    unlit->setLocalScale({1, 1, 1});
    if (isBreathing) Tween::scale(unlit, 1.08f, breath).ease(Ease::InOutSine).pingPong(0);
}

void StarComponent::onClick() {
    auto play = isSelected ? S::di<IPlayButton>() : nullptr;
    if (play) play->hardClick();
}

}
