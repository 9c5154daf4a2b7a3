#include "data/resources/ResourceUserData.h"

#include "core/log/DebugConsole.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/TimeUtils.h"

namespace game {

DESCRIBE(ResourceUserData) {
    d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(GEUserDataSection, "resources");
}

namespace {

int now() { return TimeUtils::GetUnixTimeStamp(); }

const ResourceModel& resource(GEModel& model) { return dynamic_cast<const ResourceModel&>(model); }

}

ResourceUserData::ResourceUserData(GEModel& model)
    : GEUserData(model),
      ValueField(*this, VALUE_FIELD_NAME, 0, SyncStrategy::Delta, 0, resource(model).DefaultMaxValue),
      MaxValueField(*this, MAX_VALUE_FIELD_NAME, resource(model).DefaultMaxValue, SyncStrategy::Max),
      InfiniteUntilField(*this, INFINITE_UNTIL_FIELD_NAME, 0, SyncStrategy::Max),
      LastChangeValueTimeField(*this, LAST_CHANGE_VALUE_TIME_FIELD_NAME, now(), SyncStrategy::LastChange),
      RestorePeriodField(*this, RESTORE_PERIOD_FIELD_NAME, resource(model).DefaultRestorePeriod,
                         SyncStrategy::LastChange),
      RestoreDeltaValueField(*this, RESTORE_DELTA_VALUE_FIELD_NAME, resource(model).DefaultRestoreDeltaValue,
                             SyncStrategy::LastChange),
      IncrementalMaxValueField(*this, INCREMENTAL_MAX_VALUE_FIELD_NAME,
                               resource(model).DefaultIncrementalMaxValue, SyncStrategy::LastChange),
      LastRestoreStartTimeValueField(*this, LAST_RESTORE_START_TIME_FIELD_NAME, 0, SyncStrategy::LastChange) {
    MaxValueField.ValueChangeEvent.add([this](int, int max) { ValueField.SetMaxValue(max); });

    SetAutoClamp(false);

    announce(ValueField, ValueChangedEvent);
    announce(MaxValueField, MaxValueChangedEvent);
    announce(InfiniteUntilField, InfiniteUntilChangedEvent);
    announce(LastChangeValueTimeField, LastChangeValueTimeChangedEvent);
    announce(RestorePeriodField, RestorePeriodChangedEvent);
    announce(IncrementalMaxValueField, IncrementalMaxValueChangedEvent);
    announce(LastRestoreStartTimeValueField, LastRestoreStartTimeChangedEvent);
}

// Listeners may change the player's data again, so they are called when the present changes are through.
void ResourceUserData::announce(GEUDFieldNumeric& field, Event<int, int>& event) {
    field.ValueChangeEvent.add([this, &event](int before, int now) {
        if (event.isEmpty()) return;
        if (news_.empty())
            StepletRunner::ImmortalInstance()->DelayedCall({this, &ResourceUserData::tellNews}, 1);
        news_.push_back({&event, before, now});
    });
}

void ResourceUserData::tellNews() {
    for (auto& [event, before, now] : std::exchange(news_, {})) event->raise(before, now);
}

bool ResourceUserData::IsInfinited() const { return now() < InfiniteUntil(); }
int ResourceUserData::InfiniteExpireTime() const { return InfiniteUntil() - now(); }
bool ResourceUserData::IsRegenerationRequired() const {
    return RestoreDeltaValue() > 0 && Value() < IncrementalMaxValue();
}

int ResourceUserData::TimeToRestore() const {
    if (Value() >= IncrementalMaxValue()) return 0;
    int passed = now() - LastRestoreStartTime();
    return RestorePeriod() - std::max(0, passed);
}

UDModification::Pointer ResourceUserData::change(const char* fieldName, UDChange change) const {
    return UDModification::createUDModification<ResourceModel>(Model()->Name(), fieldName, change);
}

UDModifications ResourceUserData::CreateModificationByValue(int delta, bool clampByIncrementalMax) const {
    UDModifications list;
    if (clampByIncrementalMax) {
        if (Value() >= IncrementalMaxValue()) return list;
        delta = std::min(delta, IncrementalMaxValue() - Value());
    }
    AddModificationByDelta(delta, list);
    return list;
}

int ResourceUserData::AddModificationByDelta(int delta, UDModifications& list) const {
    list.push_back(change(VALUE_FIELD_NAME, {.delta = delta}));
    appendRestoreStart(list);
    return delta;
}

int ResourceUserData::AddModificationByDeltaClamped(int delta, UDModifications& list) const {
    if (IsInfinited()) return 0;
    int64_t value = Value(), most = std::max<int64_t>(value, ValueField.MaxValue());
    delta = int(std::clamp<int64_t>(value + delta, MinValue(), most) - value);
    if (delta) list.push_back(change(VALUE_FIELD_NAME, {.delta = delta}));
    appendRestoreStart(list);
    return delta;
}

UDModifications ResourceUserData::CreateModificationInfiniteFor(int seconds) const {
    return {change(INFINITE_UNTIL_FIELD_NAME, {.delta = seconds})};
}

UDModifications ResourceUserData::CreateDepletingModification() const {
    return CreateModificationByValue(-Value());
}

UDModifications ResourceUserData::CreateeModificationsOnSkillUsing() const {
    if (IsInfinited()) return {};
    UDModifications list{change(VALUE_FIELD_NAME, {.delta = -1}),
                         change(LAST_CHANGE_VALUE_TIME_FIELD_NAME, {.value = now()})};
    appendRestoreStart(list);
    return list;
}

UDModifications ResourceUserData::CreateModificationsOnFirstHintBoost() const {
    return CreateModificationByValue(3);
}

UDModifications ResourceUserData::CreateModificationOnRestore(int delta, int timestamp) const {
    return {change(VALUE_FIELD_NAME, {.delta = delta}),
            change(LAST_RESTORE_START_TIME_FIELD_NAME, {.value = timestamp})};
}

UDModifications ResourceUserData::CheckForTimeTravel() const {
    if (now() >= LastChangeValueTime()) return {};
    DebugConsole::Log("Greetings time traveller! Fixing last resource modification time", LogType::Warning);
    return {change(LAST_CHANGE_VALUE_TIME_FIELD_NAME, {.value = now()})};
}

// Starts the clock of regeneration if the list makes the amount drop below where it grows back to.
void ResourceUserData::appendRestoreStart(UDModifications& list) const {
    if (list.empty() || IsRegenerationRequired()) return;
    int64_t count = Value(), incrementalMax = IncrementalMaxValue(), period = RestorePeriod();
    std::pair<std::string_view, int64_t*> simulated[] = {{VALUE_FIELD_NAME, &count},
                                                         {INCREMENTAL_MAX_VALUE_FIELD_NAME, &incrementalMax},
                                                         {RESTORE_PERIOD_FIELD_NAME, &period}};
    std::string name = Model()->Name();
    for (auto& modification : list) {
        if (modification->model_name_id != name) continue; // of another resource
        if (modification->field_name == LAST_RESTORE_START_TIME_FIELD_NAME) return;
        for (auto& [fieldName, value] : simulated)
            if (fieldName == modification->field_name)
                *value = modification->change.value ? *modification->change.value
                                                    : *value + modification->change.delta.value_or(0);
    }
    if (count < incrementalMax && period > 0)
        list.push_back(change(LAST_RESTORE_START_TIME_FIELD_NAME, {.value = now()}));
}

void ResourceUserData::SetAutoClamp(bool on) {
    for (GEUDField* field : Fields()) static_cast<GEUDFieldNumeric*>(field)->SetAutoClamp(on);
}

// What is taken from a resource is also taken from its bonus resources, as far as they have it.
void ResourceUserData::AddCollaterialModifications(const UDModification& modification,
                                                   UDModifications& list) const {
    int left = modification.field_name == VALUE_FIELD_NAME ? modification.change.delta.value_or(0) : 0;
    if (left >= 0) return;
    for (auto& bonus : Resource()->BonusResourcesModels()) {
        auto userData = bonus ? bonus->ResourceUserData() : nullptr;
        if (userData) left -= userData->AddModificationByDeltaClamped(left, list);
        if (left == 0) return;
    }
}

// A longer unlimited time is stored and sent as its end, so that every device comes to the same one.
std::shared_ptr<UDModification> ResourceUserData::PreprocessModification(
    std::shared_ptr<UDModification> modification, bool serverSync) const {
    if (modification->field_name != INFINITE_UNTIL_FIELD_NAME || modification->change.delta.value_or(0) <= 0)
        return modification;
    int64_t base = serverSync ? modification->applyTime : std::max(now(), InfiniteUntil());
    int64_t end = base + *modification->change.delta;
    auto absolute = change(INFINITE_UNTIL_FIELD_NAME,
                           {.value = int(std::min<int64_t>(end, std::numeric_limits<int>::max()))});
    absolute->applyTime = serverSync ? modification->applyTime : now();
    absolute->doNotSync = modification->doNotSync;
    return absolute;
}

void ResourceUserData::SetIntValue(const std::string& fieldName, UDChange change, int applyTime,
                                   bool serverSync, bool force) {
    if (fieldName == LAST_CHANGE_VALUE_TIME_FIELD_NAME) return; // follows the amount
    if (fieldName == VALUE_FIELD_NAME) {
        if (IsInfinited() && change.delta.value_or(0) < 0) {
            DebugConsole::Log("attempt of reduce unlimited value");
            return;
        }
        int64_t amount = change.value ? *change.value : int64_t(Value()) + change.delta.value_or(0);
        if (amount != Value()) {
            if (applyTime >= 1 && (serverSync || amount < IncrementalMaxValue()))
                LastChangeValueTimeField.SetValue(applyTime, serverSync, force, applyTime);
            else
                LastChangeValueTimeField.SetValue(std::max(applyTime, LastChangeValueTime()), false, false,
                                                  applyTime);
        }
    }
    GEUserData::SetIntValue(fieldName, change, applyTime, serverSync, force);
}

bool ResourceUserData::CheckValueOnOutOfRange(const std::string& fieldName, UDChange change) const {
    if (fieldName == VALUE_FIELD_NAME && IsInfinited() && change.delta.value_or(0) < 0) {
        DebugConsole::Log("unlimite validation");
        return true;
    }
    return GEUserData::CheckValueOnOutOfRange(fieldName, change);
}

}
