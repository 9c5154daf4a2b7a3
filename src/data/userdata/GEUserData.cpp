/*
 * Gives access by name to the fields of one model's user data. The setters and the range check
 * find the field, make sure of its kind and, for numbers, let targetOf() turn a value or a
 * difference into the number aimed at. Clamping and change tracking are left to the fields.
 */
#include "data/userdata/GEUserData.h"

#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(GEUserData) { (void)d; }

// Replaces whatever user data the model had, so values that are stored have to be read again
// afterwards.
std::shared_ptr<GEUserData> GEUserData::Create(const Type& userDataType, GEModel& model) {
    auto userData = userDataType.create<GEUserData, GEModelRef>(model);
    if (!userData) throw Error(userDataType.name() + " can't be made for an entity");
    model.SetUserData(userData);
    return userData;
}

GEUDField* GEUserData::Field(std::string_view name) const {
    auto field = std::ranges::find(fields_, name, &GEUDField::Name);
    return field == fields_.end() ? nullptr : *field;
}

bool GEUserData::IsChanged() const { return std::ranges::any_of(fields_, &GEUDField::IsChanged); }
void GEUserData::MarkAsSaved() { std::ranges::for_each(fields_, &GEUDField::MarkAsSaved); }
void GEUserData::Reset() { std::ranges::for_each(fields_, &GEUDField::Reset); }

// By default a change brings no others with it and is applied as it came; derived types override
// this and PreprocessModification() to add or alter modifications.
void GEUserData::AddCollaterialModifications(const UDModification&, UDModifications&) const {}

std::shared_ptr<UDModification> GEUserData::PreprocessModification(
    std::shared_ptr<UDModification> modification, bool) const {
    return modification;
}

namespace {

GEUDField* findField(const GEUserData& userData, const std::string& name) {
    GEUDField* field = userData.Field(name);
    if (!field) DebugConsole::Log("can not find field: " + name + "!", LogType::Warning);
    return field;
}

// Nothing when the change is empty.
std::optional<int64_t> targetOf(const GEUserData& userData, const GEUDFieldNumeric& field, UDChange change) {
    auto log = [&](std::string_view problem, LogType level) {
        auto model = userData.Model();
        DebugConsole::Log(Text::format("{0} type:{1} model.Id:{2}", problem, Type::of(userData).name(),
                                       model ? model->Id : 0),
                          level);
    };
    if (change.value && change.delta)
        log("value != null && delta != null! delta will ignore!", LogType::Warning);
    if (change.value) return *change.value;
    // Added in 64 bits: 2,000,000,000 and 500,000,000 would not fit into an int, and the field
    // could no longer see that the result is out of range.
    if (change.delta) return int64_t(field.Value()) + *change.delta;
    log("value == null && delta == null!", LogType::Error);
    return {};
}

}

void GEUserData::SetIntValue(const std::string& fieldName, UDChange change, int applyTime, bool serverSync,
                             bool force) {
    GEUDField* field = findField(*this, fieldName);
    if (!field) return;
    auto* number = dynamic_cast<GEUDFieldNumeric*>(field);
    // A missing field is only logged, but a field of the wrong kind throws.
    if (!number) throw Error(fieldName + " is no number");
    if (auto target = targetOf(*this, *number, change))
        number->SetValue(*target, serverSync, force, applyTime);
}

void GEUserData::SetStringValue(const std::string& fieldName, const std::string& value, int applyTime) {
    GEUDField* field = findField(*this, fieldName);
    if (!field) return;
    auto* text = dynamic_cast<GEUDFieldString*>(field);
    if (!text) throw Error(fieldName + " is no text");
    // An equal time still counts, so of two texts set within the same second the later call wins.
    // An older one is dropped silently.
    if (text->LastModificationTime() <= applyTime) text->SetValue(value, applyTime);
}

// Despite the name, true means that the change fits, which is how checkUDModificationsApplaying()
// takes it. A missing field, a field that is no number and an empty change give false.
bool GEUserData::CheckValueOnOutOfRange(const std::string& fieldName, UDChange change) const {
    GEUDField* field = findField(*this, fieldName);
    if (!field) return false;
    auto* number = dynamic_cast<GEUDFieldNumeric*>(field);
    if (!number) {
        DebugConsole::Log("Try to check if value out of range in not Numeric field", LogType::Warning);
        return false;
    }
    auto target = targetOf(*this, *number, change);
    return target && number->CheckValueOnOutOfRange(*target);
}

}
