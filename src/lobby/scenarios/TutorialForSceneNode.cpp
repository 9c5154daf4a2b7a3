/*
 * Runs a queue of lesson steps, whose front is the one on screen. show starts a step only when the
 * queue was empty; stopShowing, tied to the complete button, calls the step back, drops it and
 * goes on to the next or closes the lesson. The window is the node spriteMask, moved and scaled by
 * tweens, and each late frame cuts the matching hole into the darkness.
 */
#include "lobby/scenarios/TutorialForSceneNode.h"

#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "ui/view/CameraExtension.h"

namespace game {

DESCRIBE(TutorialForSceneNode) {
    using T = TutorialForSceneNode;
    d.base<Scriptlet>();
    d.field("hint", &T::hint);
    d.field("completeButton", &T::completeButton);
    d.field("spriteMask", &T::spriteMask);
    d.field("darkness", &T::darkness);
    d.field("showObjects", &T::showObjects);
    d.field("localizationObjects", &T::localizationObjects);
    d.field("forwardDuration", &T::forwardDuration);
    d.field("reverseDuration", &T::reverseDuration);
    d.field("largeScale", &T::largeScale);
    d.field("smallScale", &T::smallScale);
    d.field("curveForward", &T::curveForward);
    d.field("curveReverse", &T::curveReverse);
}

void TutorialForSceneNode::onCreate() {
    ComponentProvider::registerComponent<TutorialForSceneNode>(this);
    completeButton->onClick.add({this, &TutorialForSceneNode::stopShowing});
    showObjects.off();
    localizationObjects.off();
}

void TutorialForSceneNode::show(TutorialParameters parameters) {
    queue_.push_back(std::move(parameters));
    // The shown step stays in the queue until it ends, so a size of 1 means that nothing else was
    // running.
    if (queue_.size() == 1) showNext();
}

void TutorialForSceneNode::hide() {
    queue_.clear();
    isShowed_ = false;
    showObjects.off();
    localizationObjects.off();
}

void TutorialForSceneNode::showNext() {
    auto& step = queue_.front();
    showObjects.on();
    if (hint && !step.localization.empty()) {
        localizationObjects.off();
        hint->key = step.localization;
        localizationObjects.on();
    }
    auto signs = D::i<UIPanelItemsController>();
    if (signs && step.shouldHideTopPanel) signs->showOnly(step.exceptTopPanelItems, true);
    Action<> move{this, &TutorialForSceneNode::moveWindow};
    if (step.delay > 0)
        Tween::call(node(), step.delay, move);
    else
        move();
}

// The first one closes in on its node, from there it glides on.
void TutorialForSceneNode::moveWindow() {
    // After a delay the lesson may have been hidden, and then there is no front to look at.
    if (queue_.empty()) return;
    auto& target = queue_.front().tutorialObject;
    Vec3 place = target ? CameraExtension::getPosition(*node(), *target) : node()->position();
    // Only x and y follow the target; the window keeps its own depth.
    place.z = spriteMask->position().z;
    if (std::exchange(isShowed_, true)) {
        auto glide = Tween::move(spriteMask, place, forwardDuration);
        // With the game's time stopped the tween would stand still, so it runs on real time.
        if (Time::scale() == 0) glide.realTime();
    } else {
        spriteMask->setPosition(place);
        scaleWindow(smallScale, forwardDuration, curveForward);
    }
}

void TutorialForSceneNode::scaleWindow(float scale, float seconds, const Curve& curve) {
    auto tween = Tween::scale(spriteMask, scale, seconds);
    tween.ease(curve);
    if (Time::scale() == 0) tween.realTime();
}

void TutorialForSceneNode::stopShowing() {
    if (queue_.empty()) return;
    // A copy, because the callback may call hide, which empties the queue. The step is dropped
    // only after the callback, so a step added there waits its turn and showNext below starts it.
    auto step = queue_.front();
    step.callback();
    if (queue_.empty()) return; // it has hidden the lesson
    queue_.pop_front();
    if (queue_.empty())
        hideInternal(step.shouldHideTopPanel);
    else
        showNext();
}

void TutorialForSceneNode::hideInternal(bool restorePanel) {
    isShowed_ = false;
    auto signs = D::i<UIPanelItemsController>();
    if (signs && restorePanel) signs->show(true);
    showObjects.off();
    localizationObjects.off();
    scaleWindow(largeScale, reverseDuration, curveReverse);
}

void TutorialForSceneNode::onLateFrame() {
    Vec2 size(spriteMask->localScale().x, spriteMask->localScale().y);
    // The position is the centre of the window: at (100, 50) with a scale of 450 the corner is
    // (-125, -175).
    Vec2 corner = spriteMask->localPosition().xy() - size / 2;
    darkness->holes = {{corner.x, corner.y, size.x, size.y}};
}

}
