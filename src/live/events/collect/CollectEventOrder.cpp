/*
 * Holds one order: its letters and, for some, a time limit that runs only after startTimer. While
 * it runs, its end is kept as a moment, so an order rebuilt from toJson counts on towards the same
 * end. When the time is up, onTimeOut stops the timer and marks the order as missed.
 */
#include "live/events/collect/CollectEventOrder.h"

#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/StoredMoment.h"
#include "engine/base/Random.h"

namespace game {

CollectEventOrder::CollectEventOrder(const std::string& parameter)
    : data(parameter), avatarRandomIndex(Random::shared().range(0, std::numeric_limits<int>::max())) {
    // "30!rrg" gives the data rrg and 30 minutes. Without a "!" the whole text is the data; a
    // limit that is 0 or can't be parsed leaves the order without a timer.
    auto mark = parameter.find('!');
    if (mark == 0 || mark == std::string::npos) return;
    data = parameter.substr(mark + 1);
    timeInMinutes_ = Text::parse<int>(parameter.substr(0, mark)).value_or(0);
    if (timeInMinutes_ > 0) timer = NotScriptletTimer::create();
}

CollectEventOrder::CollectEventOrder(const JSONNode& stored)
    : data(stored["data"].value()), avatarRandomIndex(stored["ava"].asInt()) {
    if (!stored.containsKey("timer")) return;
    JSONNode time = stored["timer"];
    timer = NotScriptletTimer::create();
    isTimerActive_ = time.containsKey("a");
    // In the JSON "time" is the end of a running order, but the plain minutes of one that hasn't
    // started; a running one has its limit in "minutes".
    timeInMinutes_ = time[isTimerActive_ ? "minutes" : "time"].asInt();
    if (isTimerActive_) endDateTime_ = time["time"].asDateTime();
    setUpTimer();
}

// The timer is shared and can outlive the order, so the handler that points to this object has to
// be taken off.
CollectEventOrder::~CollectEventOrder() { stopTimer(); }

bool CollectEventOrder::startTimer() {
    if (!timer || isTimerActive_) return false;
    endDateTime_ = DateTimeProvider::now() + std::chrono::minutes(timeInMinutes_);
    isTimerActive_ = true;
    setUpTimer();
    return true;
}

void CollectEventOrder::setUpTimer() {
    if (!isTimerActive_) return;
    timer->timeOutEvent().add({this, &CollectEventOrder::onTimeOut});
    auto left = endDateTime_ - DateTimeProvider::now();
    // Rounded up to whole seconds, 90.2 to 91, so that the count isn't shorter than the time left.
    timer->beginCount(double(std::chrono::ceil<std::chrono::seconds>(left).count()));
}

bool CollectEventOrder::followClock() {
    constexpr int unknown = 120; // minutes: stored without them
    std::chrono::minutes most(timeInMinutes_ ? timeInMinutes_ : unknown);
    if (!timer || !timer->isActive() || !StoredMoment::correct(endDateTime_, DateTimeProvider::now() + most))
        return false;
    timer->beginCount(std::chrono::duration<double>(most).count());
    return true;
}

void CollectEventOrder::stopTimer() {
    if (!timer) return;
    timer->timeOutEvent().remove({this, &CollectEventOrder::onTimeOut});
    timer->endCount();
}

void CollectEventOrder::onTimeOut(ITimer*) {
    stopTimer();
    isMissed_ = true;
}

JSONNode CollectEventOrder::toJson() const {
    JSONClass json;
    json["data"] = data;
    json["ava"] = Text::toText(avatarRandomIndex);
    if (!timer) return json;
    JSONClass time;
    if (isTimerActive_) {
        time["a"] = "1";
        time["minutes"] = Text::toText(timeInMinutes_);
    }
    time["time"] = isTimerActive_ ? toText(endDateTime_) : Text::toText(timeInMinutes_);
    json["timer"] = time;
    return json;
}

bool CollectEventOrder::isBefore(const CollectEventOrder& other) const {
    // Running is 0, untimed or not started 1, missed 2. Of two orders with rank 1 neither is
    // before the other.
    auto rank = [](auto& order) { return order.isMissed_ ? 2 : order.isTimerActive_ ? 0 : 1; };
    if (rank(*this) != rank(other)) return rank(*this) < rank(other);
    return rank(*this) == 0 && endDateTime_ < other.endDateTime_;
}

}
