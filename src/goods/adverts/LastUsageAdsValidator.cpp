/*
 * Limits how many films are seen within an interval, and runs a countdown to its end if a timer
 * view is given. validate() starts the countdown; when it runs out, the view is hidden and
 * stateChanged is raised.
 */
#include "goods/adverts/LastUsageAdsValidator.h"

namespace game {

DESCRIBE(LastUsageAdsValidator) {
    d.base<BaseAdsValidator>();
    d.field("anyLocation", &LastUsageAdsValidator::anyLocation);
    d.field("waitSecondsTimer", &LastUsageAdsValidator::waitSecondsTimer);
}

void LastUsageAdsValidator::initialize() {
    timer_ = NotScriptletTimer::create();
    listen(timer_->timeOutEvent(), {this, &LastUsageAdsValidator::onTimeOut});
    if (waitSecondsTimer) waitSecondsTimer->init(timer_);
}

bool LastUsageAdsValidator::validate() {
    auto seen = films();
    std::string location = anyLocation ? "" : parameters().location;
    double wait = parameters().intervalInSecond, last = AdHistory::youngest(seen, location);
    // With an interval of 3600 and the last film 600 seconds ago, 3000 are left; after 4000
    // seconds it is 0.
    timeToNewAd_ = last <= wait ? wait - last : 0;
    if (timeToNewAd_ > 0 && waitSecondsTimer) {
        waitSecondsTimer->node()->setActive(true);
        timer_->beginCount(timeToNewAd_);
    }
    return AdHistory::count(seen, wait, location) < parameters().limitInInterval;
}

double LastUsageAdsValidator::timeToNewAd() {
    // The time is worked out in validate(), so asking for it may also show and start the
    // countdown.
    validate();
    return timeToNewAd_;
}

void LastUsageAdsValidator::onTimeOut() {
    if (waitSecondsTimer) waitSecondsTimer->node()->setActive(false);
    stateChanged.raise();
}

}
