/*
 * Holds what the player has of a resource in numeric fields that sync between devices, and works
 * out what he sees of them. Methods that create modifications change nothing themselves: they
 * return a list, and when a modification is applied, its change reaches the fields through
 * setIntValue. The stored sum may leave its bounds while changes of several devices add up;
 * forgivenField raises it and droppedField lowers it again. Unlimited time runs on a clock of its
 * own, built from the date and the device's uptime. Changes of fields are collected and told to
 * listeners later.
 */
#include "data/resources/ResourceUserData.h"

#include "core/log/DebugConsole.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/TimeUtils.h"
#include "data/resources/Growth.h"
#include "engine/device/Device.h"

namespace game {

DESCRIBE(ResourceUserData) {
    d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(geUserDataSection, "resources");
}

namespace {

int64_t now() { return TimeUtils::getUnixTimeStamp(); }
int64_t uptime() { return int64_t(Device::uptime()); }

// The cast of a reference throws if the model isn't a ResourceModel, so user data can't be made
// for another class.
const ResourceModel& modelOf(GEModel& model) { return dynamic_cast<const ResourceModel&>(model); }

}

// The model's defaults only fill the fields at the start. The start of regeneration begins at 0,
// so for a resource below its growth limit the whole time since then counts as gone, and the first
// count fills it up.
ResourceUserData::ResourceUserData(GEModel& model)
    : GEUserData(model), valueField(*this, valueFieldName, 0, SyncStrategy::Delta, -GEUDFieldNumeric::maxInt),
      maxValueField(*this, maxValueFieldName, modelOf(model).defaultMaxValue, SyncStrategy::Max),
      infiniteUntilField(*this, infiniteUntilFieldName, 0, SyncStrategy::Max, 0, GEUDFieldNumeric::maxTime),
      infiniteSeenField(*this, infiniteSeenFieldName, 0, SyncStrategy::LastChange, 0,
                        GEUDFieldNumeric::maxTime),
      infiniteUptimeField(*this, infiniteUptimeFieldName, 0, SyncStrategy::LastChange, 0,
                          GEUDFieldNumeric::maxTime),
      lastChangeValueTimeField(*this, lastChangeValueTimeFieldName, now(), SyncStrategy::LastChange, 0,
                               GEUDFieldNumeric::maxTime),
      restorePeriodField(*this, restorePeriodFieldName, modelOf(model).defaultRestorePeriod,
                         SyncStrategy::LastChange),
      restoreDeltaValueField(*this, restoreDeltaValueFieldName, modelOf(model).defaultRestoreDeltaValue,
                             SyncStrategy::LastChange),
      incrementalMaxValueField(*this, incrementalMaxValueFieldName, modelOf(model).defaultIncrementalMaxValue,
                               SyncStrategy::LastChange),
      lastRestoreStartTimeValueField(*this, lastRestoreStartTimeFieldName, 0, SyncStrategy::LastChange, 0,
                                     GEUDFieldNumeric::maxTime),
      forgivenField(*this, forgivenFieldName, 0, SyncStrategy::Max),
      droppedField(*this, droppedFieldName, 0, SyncStrategy::Max) {
    // The fields must be able to hold amounts out of bounds; cutting each one would lose part of
    // what the devices add up to.
    setAutoClamp(false);

    announceAmount();
    announce(maxValueField, maxValueChangedEvent);
    announce(infiniteUntilField, infiniteUntilChangedEvent);
    announce(lastChangeValueTimeField, lastChangeValueTimeChangedEvent);
    announce(restorePeriodField, restorePeriodChangedEvent);
    announce(incrementalMaxValueField, incrementalMaxValueChangedEvent);
    announce(lastRestoreStartTimeValueField, lastRestoreStartTimeChangedEvent);
}

// Listeners may change the player's data again, so they are called when the present changes are through.
void ResourceUserData::announce(GEUDFieldNumeric& field, Event<int64_t, int64_t>& event) {
    // The event is captured by reference, so it has to live as long as the field. Both are members
    // of this object.
    field.valueChangeEvent.add(
        [this, &event](int64_t before, int64_t now) { tellLater(event, before, now); });
}

// Where another field moves it, only what the player sees.
void ResourceUserData::announceAmount() {
    valueField.valueChangeEvent.add([this](int64_t before, int64_t now) {
        // The field has changed already, so the old sum is worked out backwards. If it went from 3
        // to 5 with 2 dropped, the sum is 3 now and was 1. Listeners are told even if the visible
        // amount stays the same.
        tellLater(valueChangedEvent, withinBounds(sum() - now + before), value());
    });
    auto tellIfMoved = [this](int64_t before) {
        if (before != value()) tellLater(valueChangedEvent, before, value());
    };
    // Forgiving 2 lifts a sum of -2 to 0. With a minimum of 0 the player saw 0 before and after,
    // so nothing is told.
    forgivenField.valueChangeEvent.add(
        [=, this](int64_t before, int64_t now) { tellIfMoved(withinBounds(sum() - now + before)); });
    // The signs are turned round here, because what is dropped lowers the sum.
    droppedField.valueChangeEvent.add(
        [=, this](int64_t before, int64_t now) { tellIfMoved(withinBounds(sum() + now - before)); });
    // Here the bound moves and the sum stays. With a sum of 12 and a maximum raised from 10 to 15,
    // the amount goes from 10 to 12.
    maxValueField.valueChangeEvent.add([=, this](int64_t before, int64_t) {
        tellIfMoved(std::max<int64_t>(minValue(), std::min(sum(), before)));
    });
}

void ResourceUserData::tellLater(Event<int64_t, int64_t>& event, int64_t before, int64_t now) {
    if (event.isEmpty()) return;
    // Only the first news of a batch schedules the call; what follows before it runs goes along.
    if (news_.empty()) StepletRunner::immortalInstance()->delayedCall({this, &ResourceUserData::tellNews}, 1);
    news_.push_back({&event, before, now});
}

void ResourceUserData::tellNews() {
    // The list is emptied before the listeners run. What they change goes into a new batch with
    // its own call and doesn't disturb this loop.
    for (auto& [event, before, now] : std::exchange(news_, {})) event->raise(before, now);
}

bool ResourceUserData::isInfiniteClockKnown() const {
    // Uptime starts again with the device, so a stored uptime above the present one can't belong
    // to this run. A seen time of 0 means that none was recorded.
    return infiniteSeenField.value() > 0 && infiniteUptimeField.value() <= uptime();
}
// The time that ends at infiniteUntil(). It goes by the device's uptime; only from one start of the device to the next
// the date has to tell how much has passed.
int64_t ResourceUserData::infiniteClock() const {
    // The recorded time is the least that can be returned, so a date set back doesn't make the
    // unlimited time longer than it was then.
    if (!isInfiniteClockKnown()) return std::max(now(), infiniteSeenField.value());
    // With 1000 seen at uptime 200, the clock shows 1060 at uptime 260, whatever the date says.
    return infiniteSeenField.value() + uptime() - infiniteUptimeField.value();
}
bool ResourceUserData::isInfinited() const { return infiniteClock() < infiniteUntil(); }
int ResourceUserData::infiniteExpireTime() const {
    // The result is negative once the time is over. It is cut to the range of an int, since the
    // difference of two times may not fit.
    return int(
        std::clamp(infiniteUntil() - infiniteClock(), -GEUDFieldNumeric::maxInt, GEUDFieldNumeric::maxInt));
}

// What was over stays over: a new time begins where the last one ended, or now. By a clock that is ahead of a running one it
// begins after a gap, which isn't part of it.
void ResourceUserData::setInfiniteUntil(UDChange change, int64_t applyTime, bool serverSync, bool force) {
    // The old end has to be read before the call below replaces it.
    int64_t before = infiniteUntil(), clock = infiniteClock();
    GEUserData::setIntValue(infiniteUntilFieldName, change, applyTime, serverSync, force);
    // An end that is the same or earlier leaves the running clock alone.
    if (infiniteUntil() <= before) return;
    int64_t start = std::min(applyTime, infiniteUntil());
    // Say the clock is at 1000, the old end at 1100, and a new time runs from 1200 to 1500. The
    // clock skips the gap of 100 and goes to 1100, which leaves 400: 100 of the old time and 300
    // of the new.
    clock = clock < before ? clock + std::max<int64_t>(0, start - before) : std::max({now(), before, start});
    // The two fields are a pair: infiniteClock() adds the uptime since the second to the first, so
    // they must be set together.
    infiniteSeenField.setValue(clock);
    infiniteUptimeField.setValue(uptime());
}
bool ResourceUserData::isRegenerationRequired() const {
    // The growth limit is separate from the maximum: an amount at or above it doesn't grow, even
    // if the maximum would allow more.
    return restoreDeltaValue() > 0 && value() < incrementalMaxValue();
}

int ResourceUserData::timeToRestore() const {
    // 0 is returned for a full resource as well as for growth that is due, so ask
    // isRegenerationRequired() first, as ResourceTimer does.
    if (value() >= incrementalMaxValue()) return 0;
    // With period 600 and start 1000, 350 seconds are left at 1250. A start in the future counts
    // as nothing passed, so the wait is never longer than a period.
    int64_t passed = std::max<int64_t>(0, now() - lastRestoreStartTime());
    return int(std::max<int64_t>(0, restorePeriod() - passed));
}

UDModification::Pointer ResourceUserData::change(const char* fieldName, UDChange change) const {
    return UDModification::createUDModification<ResourceModel>(model()->name(), fieldName, change);
}

UDModifications ResourceUserData::createModificationByValue(int delta, bool clampByIncrementalMax) const {
    UDModifications list;
    if (clampByIncrementalMax) {
        // At or above the growth limit the list stays empty, for a negative delta too. Below it, a
        // value of 3 with limit 5 and delta 4 gets 2.
        if (value() >= incrementalMaxValue()) return list;
        delta = std::min(delta, incrementalMaxValue() - value());
    }
    addModificationByDelta(delta, list);
    return list;
}

int ResourceUserData::addModificationByDelta(int delta, UDModifications& list) const {
    // The change of amount goes in before a restart of growth; Gift::of replaces the first entry
    // and needs this order.
    list.push_back(change(valueFieldName, {.delta = delta}));
    appendRestoreStart(list);
    return delta;
}

int ResourceUserData::addModificationByDeltaClamped(int delta, UDModifications& list) const {
    if (isInfinited()) return 0;
    // Only what the bounds allow is taken, and that is returned: a value of 2 with minimum 0 and
    // delta -5 gives -2, so the caller can look for the other 3 elsewhere.
    delta = int(withinBounds(int64_t(value()) + delta) - value());
    if (delta) list.push_back(change(valueFieldName, {.delta = delta}));
    appendRestoreStart(list);
    return delta;
}

UDModifications ResourceUserData::createModificationInfiniteFor(int seconds) const {
    // The seconds stay a difference here; preprocessModification turns them into an end.
    return {change(infiniteUntilFieldName, {.delta = seconds})};
}

UDModifications ResourceUserData::createDepletingModification() const {
    return createModificationByValue(-balance());
}

UDModifications ResourceUserData::createModificationsOnSkillUsing() const {
    // Nothing is spent while the resource is unlimited, so there is nothing to apply.
    if (isInfinited()) return {};
    UDModifications list{change(valueFieldName, {.delta = -1}),
                         change(lastChangeValueTimeFieldName, {.value = now()})};
    appendRestoreStart(list);
    return list;
}

UDModifications ResourceUserData::createModificationsOnFirstHintBoost() const {
    return createModificationByValue(3);
}

UDModifications ResourceUserData::createModificationOnRestore(int delta, int64_t timestamp) const {
    // The new start travels with the growth, or the same periods would be counted again.
    // ResourceTimer also passes a delta of 0 to move only the start.
    auto growth = std::make_shared<Growth>(*change(valueFieldName, {.delta = delta}));
    return {growth, change(lastRestoreStartTimeFieldName, {.value = timestamp})};
}

UDModifications ResourceUserData::checkForTimeTravel() const {
    UDModifications corrections;
    // A stored time ahead of the date is moved to now. Otherwise a period would not begin to pass
    // until the date had caught up with its start.
    if (lastChangeValueTime() > now())
        corrections.push_back(change(lastChangeValueTimeFieldName, {.value = now()}));
    if (lastRestoreStartTime() > now())
        corrections.push_back(change(lastRestoreStartTimeFieldName, {.value = now()}));
    if (!corrections.empty())
        DebugConsole::log("Greetings time traveller! Fixing last resource modification time",
                          LogType::Warning);
    // After a restart of the device the stored uptime is of no use. While unlimited time is left,
    // the clock is recorded again, so that from here on uptime counts and not the date.
    if (isInfinited() && !isInfiniteClockKnown())
        for (auto [field, value] :
             {std::pair(infiniteSeenFieldName, infiniteClock()), {infiniteUptimeFieldName, uptime()}}) {
            corrections.push_back(change(field, {.value = value}));
            // Uptime means something only on its own device, so these two aren't sent.
            corrections.back()->doNotSync = true;
        }
    return corrections;
}

UDModifications ResourceUserData::createModificationsIntoBounds() const {
    // With bounds of 0 and 10, a sum of -2 raises the forgiven amount by 2, and a sum of 12 raises
    // the dropped amount by 2. Both are given as totals in fields that sync by maximum, so the
    // same correction made on two devices counts once.
    int64_t missing = minValue() - sum(), surplus = sum() - maxValue();
    if (missing > 0) return {change(forgivenFieldName, {.value = forgivenField.value() + missing})};
    if (surplus > 0) return {change(droppedFieldName, {.value = droppedField.value() + surplus})};
    return {};
}

// Starts the clock of regeneration if the list makes the amount drop below where it grows back to.
void ResourceUserData::appendRestoreStart(UDModifications& list) const {
    // If the resource is growing already, its period goes on; a new start would throw away the
    // time that has gone.
    if (list.empty() || isRegenerationRequired()) return;
    int64_t count = value(), incrementalMax = incrementalMaxValue(), period = restorePeriod();
    // The list isn't applied yet, so its effect is tried on copies of the three numbers that
    // decide about growth. An absolute value replaces the copy, a delta is added to it.
    std::pair<std::string_view, int64_t*> simulated[] = {{valueFieldName, &count},
                                                         {incrementalMaxValueFieldName, &incrementalMax},
                                                         {restorePeriodFieldName, &period}};
    std::string name = model()->name();
    for (auto& modification : list) {
        if (modification->model_name_id != name) continue; // of another resource
        // A start that the list sets itself is kept.
        if (modification->field_name == lastRestoreStartTimeFieldName) return;
        for (auto& [fieldName, value] : simulated)
            if (fieldName == modification->field_name)
                *value = modification->change.value ? *modification->change.value
                                                    : *value + modification->change.delta.value_or(0);
    }
    // With value and limit both 5, a delta of -1 leaves 4, and the first period begins now.
    if (count < incrementalMax && period > 0)
        list.push_back(change(lastRestoreStartTimeFieldName, {.value = now()}));
}

void ResourceUserData::setAutoClamp(bool on) {
    isClamped_ = on;
    // The unchecked cast needs each field of this class to be numeric.
    for (GEUDField* field : fields()) static_cast<GEUDFieldNumeric*>(field)->setAutoClamp(on);
}

// What the player earns or spends begins from what he sees. What is taken from a resource is also taken from its bonus
// resources, as far as they have it.
void ResourceUserData::addCollateralModifications(const UDModification& modification,
                                                  UDModifications& list) const {
    if (modification.field_name == valueFieldName)
        std::ranges::move(createModificationsIntoBounds(), std::back_inserter(list));
    // Only a negative delta of the amount goes on to the bonus resources. An absolute value counts
    // as 0 here and ends the method.
    int left = modification.field_name == valueFieldName ? int(modification.change.delta.value_or(0)) : 0;
    if (left >= 0) return;
    for (auto& bonus : resource()->bonusResourcesModels()) {
        auto userData = bonus ? bonus->resourceUserData() : nullptr;
        // The returned share is negative, so subtracting it brings the rest nearer to 0: of -5, a
        // bonus with 2 takes -2 and passes on -3. An unlimited one takes nothing and leaves the
        // whole rest to the next.
        if (userData) left -= userData->addModificationByDeltaClamped(left, list);
        if (left == 0) return;
    }
}

// A longer unlimited time is stored and sent as its end, so that every device comes to the same one.
std::shared_ptr<UDModification> ResourceUserData::preprocessModification(
    std::shared_ptr<UDModification> modification, bool serverSync) const {
    if (modification->field_name != infiniteUntilFieldName || modification->change.delta.value_or(0) <= 0)
        return modification;
    // The player's own time is added to what is left: at 1000 with an end of 1200, 300 more
    // seconds end at 1500; with an end of 900 they end at 1300. One from the server counts from
    // when it was applied there.
    int64_t base = serverSync ? modification->applyTime : std::max(now(), infiniteUntil());
    int64_t end = base + *modification->change.delta;
    auto absolute = change(infiniteUntilFieldName, {.value = end});
    // This is a new modification, so the time and the sync flag have to be carried over by hand.
    absolute->applyTime = serverSync ? modification->applyTime : now();
    absolute->doNotSync = modification->doNotSync;
    return absolute;
}

void ResourceUserData::setIntValue(const std::string& fieldName, UDChange change, int64_t applyTime,
                                   bool serverSync, bool force) {
    if (fieldName == infiniteUntilFieldName) return setInfiniteUntil(change, applyTime, serverSync, force);
    if (serverSync && (fieldName == infiniteSeenFieldName || fieldName == infiniteUptimeFieldName))
        return;                                                          // each device has its own
    if (fieldName == lastChangeValueTimeFieldName && serverSync) return; // follows the amount
    // The fields with rules of their own are handled before the base class gets the rest. A change
    // with neither value nor delta isn't one of the amount.
    if (fieldName == valueFieldName && (change.value || change.delta))
        return setAmount(change, applyTime, serverSync, force);
    GEUserData::setIntValue(fieldName, change, applyTime, serverSync, force);
}

// The player's own change counts from what there is to see, one of another device adds to the sum.
void ResourceUserData::setAmount(UDChange change, int64_t applyTime, bool serverSync, bool force) {
    // Only the player's own spending is ignored while unlimited; a decrease from another device
    // still reaches the sum.
    if (!serverSync && isInfinited() && change.delta.value_or(0) < 0) {
        DebugConsole::log("attempt of reduce unlimited value");
        return;
    }
    int64_t before = serverSync ? sum() : value();
    // An absolute value wins over a delta.
    int64_t amount = change.value.value_or(before + change.delta.value_or(0));
    if (amount != before) {
        // In the other case the later of the two times is kept, so an applyTime of 0 can't wipe
        // out the last change.
        if (applyTime >= 1 && (serverSync || amount < incrementalMaxValue()))
            lastChangeValueTimeField.setValue(applyTime, serverSync, force, applyTime);
        else
            lastChangeValueTimeField.setValue(std::max(applyTime, lastChangeValueTime()), false, false,
                                              applyTime);
    }
    if (isClamped_ && !serverSync && !force) amount = withinBounds(amount);
    // The field isn't the visible amount, so only the difference is added. With 14 in the field, 4
    // dropped and 10 visible, spending 3 makes the amount 7 and the field 11.
    valueField.setValue(valueField.value() + amount - before, serverSync, force, applyTime);
}

bool ResourceUserData::checkValueOnOutOfRange(const std::string& fieldName, UDChange change) const {
    // True means that the change fits. Spending while unlimited passes for any amount, since
    // setAmount then takes nothing away.
    if (fieldName == valueFieldName && isInfinited() && change.delta.value_or(0) < 0) {
        DebugConsole::log("unlimite validation");
        return true;
    }
    if (fieldName != valueFieldName || !(change.value || change.delta))
        return GEUserData::checkValueOnOutOfRange(fieldName, change);
    // The sum is made in 64 bits, so that a large delta fails the comparison with the bounds and
    // doesn't overflow first.
    int64_t amount = change.value.value_or(int64_t(balance()) + change.delta.value_or(0));
    return amount == withinBounds(amount);
}

}
