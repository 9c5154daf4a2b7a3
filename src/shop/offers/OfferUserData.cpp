/*
 * Reads the state of an offer out of the order of its times, and builds the changes that lead to
 * another state. An offer is planned while its next start lies after its last start, runs while
 * its last finish lies before that start, and rests otherwise. The create functions only return
 * changes made from the present values, so a state stays as it is until someone applies them.
 */
#include "shop/offers/OfferUserData.h"

namespace game {

DESCRIBE_ENUM(OfferUserData::OfferState, inactive, soonToBeStarted, shouldBeStarted, active, expired,
              somethingWrong);
DESCRIBE(OfferUserData) {
    d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(geUserDataSection, "offers");
}

// With start and next start at 100, finish at 99 and expiration at 200, it is active at 199 and
// expired at 200. With all times 0 it is inactive, since equal times count as started and
// finished.
auto OfferUserData::getOfferState(int64_t time) const -> OfferState {
    bool hasStarted = startTime() >= nextStartTime(), hasFinished = finishedTime() >= startTime();
    if (!hasStarted)
        return time < nextStartTime() ? OfferState::soonToBeStarted : OfferState::shouldBeStarted;
    if (hasFinished) return OfferState::inactive;
    return time < expirationTime() ? OfferState::active : OfferState::expired;
}

std::shared_ptr<const OfferModel> OfferUserData::offer() const {
    return std::dynamic_pointer_cast<const OfferModel>(model());
}

UDModification::Pointer OfferUserData::change(const GEUDFieldNumeric& field, UDChange change) const {
    return UDModification::createUDModification<OfferModel>(model()->name(), field.name(), change);
}

UDModifications OfferUserData::createOnBecameNextValidModification(int64_t time) const {
    UDModifications changes{change(nextStart_, {.value = time})};
    // The state is planned only while start is below the next start: with both at 500 it would not
    // be, so start becomes 499.
    if (startTime() >= time)
        changes.push_back(change(start_, {.value = time - 1})); // or it would have run already
    return changes;
}

UDModifications OfferUserData::createOnBecameActiveModifications(int64_t time) const {
    return {change(start_, {.value = time}), change(expiration_, {.value = time + offer()->duration}),
            change(offered_, {.delta = 1})};
}

UDModifications OfferUserData::createBoughtModifications(int64_t time) const {
    auto changes = createFinishedModification(time);
    changes.push_back(change(bought_, {.delta = 1}));
    return changes;
}

UDModifications OfferUserData::createExpiredModification() const {
    // The finish is the moment when the time ran out, however late that is noticed.
    return createFinishedModification(expirationTime());
}

UDModifications OfferUserData::createFinishedModification(int64_t time) const {
    // A finish before the start would read as still running. If the clock went back to 90 after a
    // start at 100, the finish is 100.
    return {change(finished_, {.value = std::max(time, startTime())})};
}

UDModifications OfferUserData::createFinishedPlannedModification() const {
    UDModifications changes;
    // Three equal times read as a run that began and finished at once, so the offer is inactive,
    // and the count of offered runs stays as it was.
    for (auto* field : {&start_, &finished_, &expiration_})
        changes.push_back(change(*field, {.value = nextStartTime()}));
    return changes;
}

UDModifications OfferUserData::createCorrections(int64_t now, int64_t longestPause) const {
    // The state is taken before anything is cut, and each limit below depends on it, so that a
    // correction doesn't turn a planned offer into a running one or a running one into a finished
    // one.
    auto state = getOfferState(now);
    bool isPlanned = state == OfferState::soonToBeStarted || state == OfferState::shouldBeStarted;
    bool isRunning = state == OfferState::active || state == OfferState::expired;
    int64_t start = std::min(startTime(), now), next = nextStartTime();
    // A planned offer keeps its next start above its start: at 1000 with a longest pause of 300, a
    // next start of 5000 becomes 1300. Otherwise it must not exceed the start, or the offer would
    // read as planned.
    next = isPlanned ? std::max(std::min(next, now + longestPause), start + 1) : std::min(next, start);
    int64_t expiration = std::min(expirationTime(), isRunning ? now + offer()->duration : now);
    // While it runs, the finish has to stay below the start, which may just have been moved back.
    int64_t finished = std::min(finishedTime(), isRunning ? start - 1 : now);
    UDModifications changes;
    auto correct = [&](const GEUDFieldNumeric& field, int64_t value) {
        if (field.value() != value) changes.push_back(change(field, {.value = value}));
    };
    correct(nextStart_, next);
    correct(start_, start);
    correct(expiration_, expiration);
    correct(finished_, finished);
    return changes;
}

}
