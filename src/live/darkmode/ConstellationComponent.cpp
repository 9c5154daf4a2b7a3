/*
 * Lights a row of stars from two numbers and, when none is left to light, shows the picture they
 * make. setup() hands each star its levels and the next one the cursor, then shows or hides lines
 * and drawing at once. constellationCompleteAnimation() instead lets them grow in turn:
 * startAnimation() sets isAnimationRunned_, the end of draw() clears it, and the caller waits in
 * between. Apart from that, onFrame() makes lit stars twinkle.
 */
#include "live/darkmode/ConstellationComponent.h"

#include "core/log/DebugConsole.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(ConstellationComponent) {
    using C = ConstellationComponent;
    d.base<Scriptlet>();
    d.field("starsQueue", &C::starsQueue);
    d.field("lines", &C::lines);
    d.field("drawing", &C::drawing);
    d.field("rewardPlace", &C::rewardPlace);
    d.field("lineSeconds", &C::lineSeconds);
    d.field("drawingSeconds", &C::drawingSeconds);
}

void ConstellationComponent::setup(int currentLvl, int currentStar, const Ref<SceneNode>& cursor) {
    if (starQuantity() < currentStar)
        DebugConsole::log(
            Text::format("currentStar is {0} star count is StarsQueue {1}", currentStar, starQuantity()),
            LogType::Error);
    // Stars before currentStar get their full maxLvl, the one at it gets currentLvl, later ones 0.
    // With currentStar 2 and currentLvl 1, stars 0 and 1 are full, star 2 has one level and star 3
    // none. If currentStar equals the number of stars, none is selected and no cursor is placed.
    for (int i = 0; i < starQuantity(); ++i) {
        auto& star = starsQueue[size_t(i)];
        if (!star) continue;
        star->isSelected = i == currentStar;
        star->setupLvlCount(i < currentStar    ? star->maxLvl
                            : star->isSelected ? currentLvl
                                               : 0,
                            star->isSelected);
        if (star->isSelected && cursor) star->addCursor(cursor);
        star->breathe(star->isSelected);
    }
    showWhole(currentStar >= starQuantity());
}

void ConstellationComponent::setupCompletedConstellation() { setup(0, starQuantity(), nullptr); }

void ConstellationComponent::showWhole(bool isWhole) {
    for (auto& line : lines) {
        line->setActive(isWhole);
        // draw() scales lines from zero, so the full length is set again here.
        line->setLocalScale({1, 1, 1});
    }
    drawing->setActive(isWhole);
}

Steplet ConstellationComponent::constellationCompleteAnimation() {
    for (auto& star : starsQueue)
        if (star) star->constellationCompleteAnimation();
    startAnimation("Start");
    while (isAnimationRunned()) co_yield nullptr;
}

void ConstellationComponent::startAnimation(const std::string&) {
    isAnimationRunned_ = true;
    startSteplet(draw());
}

void ConstellationComponent::stopAnimation(const std::string&) { isAnimationRunned_ = false; }

void ConstellationComponent::addAnimationCallback(Action<>, const std::string&) {
    throw std::logic_error("nobody is told of the end of a constellation's animation");
}

Steplet ConstellationComponent::draw() {
    for (auto& line : lines) {
        line->setActive(true);
        Tween::scaleX(line, 1, lineSeconds).from(0.f);
        co_yield Seconds{lineSeconds};
    }
    AudioManager::instance()->soundController().play("night_chord_" + Text::toText(starQuantity()));
    drawing->setActive(true);
    Tween::alpha(drawing, 1, drawingSeconds).from(0.f);
    co_yield Seconds{drawingSeconds};
    stopAnimation();
}

// Never two at once.
void ConstellationComponent::onFrame() {
    constexpr double pause = 1.7, twinkle = 0.35;
    if (Time::now() < nextTwinkle_ || starsQueue.empty()) return;
    nextTwinkle_ = Time::now() + pause;
    // A step of two passes over the neighbour: five stars take their turns as 2, 4, 1, 3, 0.
    twinkling_ = (twinkling_ + 2) % starsQueue.size();
    auto& star = starsQueue[twinkling_];
    if (star && star->lit->isActive())
        Tween::scale(star->lit, 1.1f, twinkle).ease(Ease::InOutSine).pingPong(1);
}

}
