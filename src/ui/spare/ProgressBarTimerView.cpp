/*
 * Samples a timer at each fixed step and reports drops of its whole-number value, passing on the
 * value before the drop.
 */
#include "ui/spare/ProgressBarTimerView.h"

namespace game {

DESCRIBE(ProgressBarTimerView) { d.base<Scriptlet>().implements<IProgressBarObservable>(); }

void ProgressBarTimerView::init(Service<ITimer> timer) {
    // Unhooked first, or the old timer's end would clear the new one.
    if (timer_) timer_->timeOutEvent().remove({this, &ProgressBarTimerView::onTimeOut});
    timer_ = std::move(timer);
    lastValue_ = value();
    if (timer_) timer_->timeOutEvent().add({this, &ProgressBarTimerView::onTimeOut});
}

void ProgressBarTimerView::onFixedStep() {
    if (!timer_) return;
    int before = std::exchange(lastValue_, value());
    if (lastValue_ < before) onValueChanged_.raise(before);
}

}
