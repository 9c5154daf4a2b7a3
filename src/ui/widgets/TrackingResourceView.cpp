/*
 * Follows one resource of the player frame by frame: amount, time, add button and the objects that
 * go with them. onFrame compares the balance with the amount last shown and passes a difference to
 * showAmount, which sets the label or lets a steplet count towards it. Freezing holds amount and
 * time still, so that an animation elsewhere can play first; unfreezing catches up and returns how
 * long the counting is planned to take. Both run onFrame themselves, and the frozen flag has to be
 * set after that call or cleared before it.
 */
#include "ui/widgets/TrackingResourceView.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/TimeUtils.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(TrackingResourceView) {
    d.base<ResourceView>();
    d.field("resourceValueLabel", &TrackingResourceView::resourceValueLabel);
    d.field("countsUp", &TrackingResourceView::countsUp);
    d.field("timeLabel", &TrackingResourceView::timeLabel);
    d.field("resourceRestoringTime", &TrackingResourceView::resourceRestoringTime);
    d.field("infiniteSprite", &TrackingResourceView::infiniteSprite);
    d.field("addButton", &TrackingResourceView::addButton);
    d.field("timerActiveObjects", &TrackingResourceView::timerActiveObjects);
    d.field("restoreActiveObjects", &TrackingResourceView::restoreActiveObjects);
}

void TrackingResourceView::onFrame() {
    auto resources = D::i<BaseResourcesController>();
    auto manager = D::i<AbstractGEManager>();
    auto levels = manager ? manager->getLevelManager() : nullptr;
    // Until the levels are loaded nothing is shown, and shown_ keeps its -1.
    if (!resources || !levels || !levels->isLoaded()) return;
    auto resource = resources->getResourceUserData(resourceName);
    if (!resource) {
        hide();
        return node()->setActive(false);
    }
    int most = resource->incrementalMaxValue();
    // A maximum of 0 never makes the resource full here, so the add button stays.
    bool isFull = resource->isInfinited() || (most && resource->value() >= most);
    if (addButton) addButton->setActive(!isFull);
    restoreActiveObjects.setStatus(!isFull);
    // The add button and the restore objects above go on following the resource while the view is
    // frozen.
    if (isFrozen_) return;

    if (resourceRestoringTime) resourceRestoringTime->initStatic(resource->restorePeriod());
    resourceValueLabel->node()->setActive(!resource->isInfinited());
    if (infiniteSprite) infiniteSprite->setActive(resource->isInfinited());
    showTime(*resource);
    // shown_ begins at -1, so a first balance of 0 counts as a change, too, and is written.
    if (int amount = resource->balance() - onTheWay_; amount != shown_) showAmount(amount);
}

void TrackingResourceView::showTime(const ResourceUserData& resource) const {
    // Time left of an unlimited resource goes before the time to the next unit, which is used only
    // when the first is 0 or less.
    int seconds = std::max(resource.infiniteExpireTime(), 0);
    if (!seconds) seconds = resource.timeToRestore();
    bool isFull = !resource.isInfinited() && resource.value() >= resource.incrementalMaxValue();
    timerActiveObjects.setStatus(seconds > 0);
    if (timeLabel) timeLabel->text = isFull ? Localization::get("max") : timeText(seconds);
}

// As a clock below an hour.
std::string TrackingResourceView::timeText(int seconds) {
    using Times = TimeUtils;
    auto unit = [](const char* name) { return Localization::get(name); };
    if (seconds >= Times::daySeconds)
        return Text::format("{0}{1} {2}{3}", seconds / Times::daySeconds, unit("days_icon"),
                            seconds % Times::daySeconds / Times::hourSeconds, unit("hours_icon"));
    int minutes = seconds % Times::hourSeconds / Times::minuteSeconds;
    if (seconds >= Times::hourSeconds)
        return Text::format("{0}{1} {2}{3}", seconds / Times::hourSeconds, unit("hours_icon"), minutes,
                            unit("minutes_icon"));
    // 125 seconds give "2:05"; from an hour on units are written instead, so 5400 seconds become 1
    // hour and 30 minutes.
    return Text::format("{0}:{1:00}", minutes, seconds % Times::minuteSeconds);
}

void TrackingResourceView::showAmount(int amount) {
    constexpr int fewest = 4; // that are worth counting
    bool isNew = shown_<0, isMore = amount> shown_;
    // The first amount is set at once, and so are small changes: 10 to 13 jumps, 10 to 14 counts
    // if countsUp is on.
    setResourceValueLabel(shown_, amount, countsUp && !isNew && std::abs(amount - shown_) >= fewest);
    if (!isNew && isMore && icon) Tween::scale(icon, 1, 0.3).from(1.35f).ease(Ease::OutBack).realTime();
    shown_ = amount;
}

// The parameters are values because a coroutine keeps its own copies of them while suspended;
// references to the caller's temporary list would dangle after the first wait. The label is asked
// for again after each wait.
static Steplet count(Ref<AnimatableLabel> label, int from, std::vector<TrackingResourceView::Step> steps) {
    for (auto& step : steps) {
        if (!label) co_return;
        label->animateCounter(from, step.amount, step.seconds);
        from = step.amount;
        co_yield RealSeconds{step.seconds};
    }
    if (label) label->animateCounter(from, from, 0); // also when it was out of sight meanwhile
}

void TrackingResourceView::setResourceValueLabel(int oldValue, int currentValue, bool isAnimated) {
    // An earlier count has to end first, or two steplets would write to the same label in turn.
    counting_.stop();
    if (isAnimated)
        counting_ = StepletRunner::immortalInstance()->runSteplet(
            count(resourceValueLabel, oldValue, getTimings(oldValue, currentValue)));
    else
        resourceValueLabel->animateCounter(currentValue, currentValue, 0);
}

// Large gains race through most of the way and slow down near the end. From 100 to 600 the steps
// end at 200, 500 and 600, in 0.8 seconds together; from 0 to 20000 they end at 19400, 19900,
// 19995 and 20000, in 2.64 seconds. A loss is a single step of 0.33 seconds.
std::vector<TrackingResourceView::Step> TrackingResourceView::getTimings(int from, int to) {
    int more = to - from, fifth = more / 5;
    if (more < 0) return {{0.33, to}};
    if (more < 12000) return {{0.2, from + fifth}, {0.4, to - fifth}, {0.2, to}};
    if (more <= 40000) return {{1.32, to - 600}, {0.33, to - 100}, {0.33, to - 5}, {0.66, to}};
    if (more <= 80000) return {{2.31, to - 3000}, {0.33, to - 100}, {0.33, to - 5}, {0.66, to}};
    return {{2.64, to - 3000}, {0.33, to - 1500}, {0.33, to - 100}, {0.33, to - 5}, {0.66, to}};
}

void TrackingResourceView::freeze() {
    // A view that has shown nothing yet takes its first amount now, as a frozen one wouldn't write
    // it any more.
    if (shown_ < 0) onFrame();
    isFrozen_ = true;
}

void TrackingResourceView::freezeWithout(int onTheWay) {
    // A view already frozen keeps the amount it holds back; a second call doesn't change it.
    if (isFrozen_) return;
    onTheWay_ = onTheWay;
    // With a balance of 50 and 10 on the way, this shows 40, which then stays until unfreeze.
    onFrame();
    isFrozen_ = true;
}

double TrackingResourceView::unfreeze() {
    if (!std::exchange(isFrozen_, false)) return 0;
    // Kept before onFrame, which moves shown_ on to the new amount; the duration needs both. From
    // 40 to 50 it is 0.8 seconds.
    int frozen = shown_;
    onTheWay_ = 0;
    onFrame();
    double seconds = 0;
    if (shown_ >= 0)
        for (auto& step : getTimings(frozen, shown_)) seconds += step.seconds;
    return seconds;
}

void TrackingResourceView::tweenTimerValue(float from, float to, double time, Action<> onFinish) {
    // Only a frozen view leaves the time label alone; otherwise onFrame would write over the tween
    // on each frame. When this returns early, onFinish isn't called.
    if (!isFrozen_ || !timeLabel) return;
    Tween::value(node(), from, to, time,
                 {this, [this](float seconds) { timeLabel->text = timeText(int(seconds)); }})
        .onComplete(std::move(onFinish));
}

void TrackingResourceView::startAnimation(const std::string& trigger) {
    auto animator = node()->get<Animator>();
    if (!animator || trigger.empty()) return;
    isAnimationRunned_ = true;
    animator->setEnabled(true);
    animator->setTrigger(trigger);
}

void TrackingResourceView::stopAnimation(const std::string&) {
    isAnimationRunned_ = false;
    if (auto animator = node()->get<Animator>()) animator->setEnabled(false);
    // The callback is taken out before it runs, so it is called once and may register the next one
    // itself. By then isAnimationRunned() is already false.
    std::exchange(animationCallback_, {})();
}

// One callback is held at a time: a new one replaces the one before, and the name plays no part.
void TrackingResourceView::addAnimationCallback(Action<> callback, const std::string&) {
    animationCallback_ = std::move(callback);
}

}
