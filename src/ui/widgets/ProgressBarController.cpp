/*
 * Shows a share of a maximum on a slider and in texts, and lets it grow with a tween. Calls of
 * animate and changes of the observable both lead to fillProgressBar, which starts the tween and a
 * timed call for each mark on the way; each step goes through setCurrentValue, and end settles the
 * result. The subclass moves a node along a line instead.
 */
#include "ui/widgets/ProgressBarController.h"

#include "engine/base/Maths.h"
#include "engine/base/Text.h"
#include "ui/view/NumberText.h"

namespace game {

DESCRIBE(ProgressBarController) {
    d.base<Scriptlet>();
    d.field("slider", &ProgressBarController::slider);
    d.field("animationTime", &ProgressBarController::animationTime);
    d.field("textFormatString", &ProgressBarController::textFormatString);
    d.field("textFormat", &ProgressBarController::textFormat);
    d.field("maxProgressText", &ProgressBarController::maxProgressText);
    d.field("zeroPosition", &ProgressBarController::zeroPosition);
    d.field("hundredPosition", &ProgressBarController::hundredPosition);
    d.field("animateObjects", &ProgressBarController::animateObjects);
    d.field("additiveMaterial", &ProgressBarController::additiveMaterial);
}
DESCRIBE(TransformProgressBarController) {
    d.base<ProgressBarController>();
    d.field("progressObject", &TransformProgressBarController::progressObject);
    d.field("progressEnd", &TransformProgressBarController::progressEnd);
}

void ProgressBarController::setCurrentValue(float value) {
    constexpr float rounding = 1e-4f; // 0.29 of 100 are 29
    currentValue_ = value;
    // Without the small addition, floor would turn a product just below a whole number into the
    // number beneath it.
    currentAbsoluteValue_ = int(std::floor(float(maxValue_) * value + rounding));
    if (textFormat)
        textFormat->text = NumberText::within(
            Text::format(textFormatString, currentAbsoluteValue_, maxValue_, currentValue_));
    if (maxProgressText) maxProgressText->text = NumberText::of(maxValue_);
    // A slider of whole steps takes the amount, others the share: for half of 100 that is 50 or
    // 0.5.
    if (slider) slider->setSilently(slider->whole ? float(currentAbsoluteValue_) : currentValue_);
}

void ProgressBarController::setMaxValue(int value) {
    // Noted before the maximum changes, because the share has to be worked out again: 30 of 100
    // becomes 30 of 200, a share of 0.15.
    int reached = currentAbsoluteValue_;
    maxValue_ = value;
    setCurrentAbsoluteValue(reached);
}

void ProgressBarController::addProgressCallback(float progress, Action<> callback) {
    callbacks_.try_emplace(progress, std::move(callback));
}

void ProgressBarController::addRewardBox(float progress, const Ref<AbstractAnimatableBehaviour>& box,
                                         Action<> callback, bool reparent) {
    if (reparent) {
        box->node()->setParent(node());
        // The local positions of both ends are used for the box as they are, so the ends must be
        // children of this node too.
        Vec3 zero = zeroPosition->localPosition();
        box->node()->setLocalPosition(zero + (hundredPosition->localPosition() - zero) * progress);
    }
    box->addAnimationCallback(std::move(callback));
    addProgressCallback(progress, {box.get(), [box] { box->startAnimation(); }});
}

void ProgressBarController::animate(float from, float to) {
    fillProgressBar(std::clamp(from, 0.f, 1.f), std::clamp(to, 0.f, 1.f), true, callbacks_);
}

void ProgressBarController::fillProgressBar(float from, float to, bool playAnimation,
                                            const Callbacks& callbacks) {
    if (!slider || !slider->node()->isActive()) return;
    constexpr float tolerance = 0.001f; // so that the mark at the end is reached
    bool isRunning = filling_.isRunning();
    double duration = playAnimation ? double(animationTime) : 0;
    // Each mark is timed by its part of the way: in a fill from 0 to 0.8 that takes 2 seconds, the
    // mark 0.4 is called after 1. The start is left out and the end included, so two fills that
    // meet exactly at a mark call it once.
    if (duration > 0)
        for (auto& [mark, callback] : callbacks)
            if (mark > from && mark <= to + tolerance)
                marks_.push_back(
                    Tween::call(node(), duration * double((mark - from) / (to - from)), callback).realTime());
    // The step function of a running fill reads target_ each time, so setting it here is enough to
    // redirect that fill before the return below.
    target_ = to;
    if (isRunning && duration > 0) return;
    filling_.cancel();
    setCurrentValue(from);
    shine(true);
    // Without a duration no marks were scheduled above, so the bar jumps to its end and calls no
    // callbacks.
    if (duration <= 0) return end();
    auto fill = [this, from](float share) { setCurrentValue(from + (target_ - from) * share); };
    filling_ = Tween::value(node(), 0, 1, duration, {this, fill});
    filling_.realTime().onComplete({this, &ProgressBarController::end});
}

void ProgressBarController::shine(bool isFilling) {
    animateObjects.setStatus(isFilling);
    if (slider->fill && additiveMaterial) slider->fill->material = isFilling ? additiveMaterial : nullptr;
}

void ProgressBarController::end() {
    // Sets the end itself, so the result doesn't depend on where the last step of the tween
    // stopped.
    setCurrentValue(target_);
    shine(false);
    marks_.clear();
}

// Nobody sees the rest of the way, and the boxes on it wait for the next time.
void ProgressBarController::onDisable() {
    for (auto& mark : marks_) mark.cancel();
    if (!filling_.isRunning()) return;
    // The tween is stopped first, then end puts the bar at its target and switches the shine off,
    // so nothing half-filled is left for the next time.
    filling_.cancel();
    end();
}

// Leaves the old observable before taking the new one, so that only one drives the bar. Null just
// detaches, which onDestroy uses.
void ProgressBarController::setObservable(Service<IProgressBarObservable> observable) {
    if (observable_) observable_->onValueChanged().remove({this, &ProgressBarController::onValueChanged});
    observable_ = std::move(observable);
    if (!observable_) return;
    // The maximum goes first, since the share of the value is worked out from it.
    setMaxValue(observable_->maxValue());
    setCurrentAbsoluteValue(observable_->value());
    observable_->onValueChanged().add({this, &ProgressBarController::onValueChanged});
}

void ProgressBarController::onValueChanged(int before) {
    if (before != observable_->value()) animateInAbsoluteValues(before, observable_->value());
}

// In world space, unlike the local positions that addRewardBox uses.
Vec3 ProgressBarController::positionOfPercent(int percent) const {
    return lerp(zeroPosition->position(), hundredPosition->position(), float(percent) * 0.01f);
}

void TransformProgressBarController::onCreate() {
    ProgressBarController::onCreate();
    // The line is fixed here, from where the object stands at creation to progressEnd; moving
    // progressEnd later doesn't change it.
    startPosition_ = progressObject->localPosition();
    direction_ = progressEnd->localPosition() - startPosition_;
}

float TransformProgressBarController::currentValue() const {
    // Measures the distance from the start: 50 along a line of 200 gives 25. The ends must lie
    // apart, as the line's length is the divisor.
    return (progressObject->localPosition() - startPosition_).length() * 100 / direction_.length();
}

// Works in percents and takes animationTime for the move; the flag and the callbacks have no
// effect here.
void TransformProgressBarController::fillProgressBar(float from, float to, bool, const Callbacks&) {
    progressObject->setLocalPosition(startPosition_ + direction_ * (from / 100));
    Tween::moveLocal(progressObject, startPosition_ + direction_ * (to / 100), double(animationTime))
        .realTime();
}

}
