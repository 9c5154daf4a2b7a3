/*
 * Finds a field by its name and passes a change on to it. A numeric change is first turned into
 * one target number by targetOf, which setIntValue and checkValueOnOutOfRange share, so the check
 * judges the same number that the setter would hand over. Saving and resetting go through all of
 * fields_.
 */
#include "data/entities/GEUserData.h"

#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(GEUserData) { (void)d; }

// Throws when the type can't be created from a model. The model then keeps the data it had, since
// setUserData comes after the check.
std::shared_ptr<GEUserData> GEUserData::create(const Type& userDataType, GEModel& model) {
    auto userData = userDataType.create<GEUserData, GEModelRef>(model);
    if (!userData) throw Error(userDataType.name() + " can't be made for an entity");
    model.setUserData(userData);
    return userData;
}

// A linear search by exact name; the first match wins.
GEUDField* GEUserData::field(std::string_view name) const {
    auto field = std::ranges::find(fields_, name, &GEUDField::name);
    return field == fields_.end() ? nullptr : *field;
}

bool GEUserData::isChanged() const { return std::ranges::any_of(fields_, &GEUDField::isChanged); }
void GEUserData::markAsSaved() { std::ranges::for_each(fields_, &GEUDField::markAsSaved); }
void GEUserData::reset() { std::ranges::for_each(fields_, &GEUDField::reset); }

// The base brings nothing along and, in preprocessModification, replaces nothing; a derived class
// overrides them where it needs to.
void GEUserData::addCollateralModifications(const UDModification&, UDModifications&) const {}

std::shared_ptr<UDModification> GEUserData::preprocessModification(
    std::shared_ptr<UDModification> modification, bool) const {
    return modification;
}

namespace {

GEUDField* findField(const GEUserData& userData, const std::string& name) {
    GEUDField* field = userData.field(name);
    if (!field) DebugConsole::log("can not find field: " + name + "!", LogType::Warning);
    return field;
}

// Nothing when the change is empty.
std::optional<int64_t> targetOf(const GEUserData& userData, const GEUDFieldNumeric& field, UDChange change) {
    auto log = [&](std::string_view problem, LogType level) {
        // The model is held weakly and may be gone; the log then shows the id 0.
        auto model = userData.model();
        DebugConsole::log(Text::format("{0} type:{1} model.Id:{2}", problem, Type::of(userData).name(),
                                       model ? model->id : 0),
                          level);
    };
    if (change.value && change.delta)
        log("value != null && delta != null! delta will ignore!", LogType::Warning);
    if (change.value) return *change.value;
    // A field at 50 with a delta of -30 gives the target 20. No limits are applied here.
    if (change.delta) return field.value() + *change.delta;
    log("value == null && delta == null!", LogType::Error);
    return {};
}

}

// An empty change leaves the field untouched, since targetOf then gives nothing.
void GEUserData::setIntValue(const std::string& fieldName, UDChange change, int64_t applyTime,
                             bool serverSync, bool force) {
    GEUDField* field = findField(*this, fieldName);
    if (!field) return;
    auto* number = dynamic_cast<GEUDFieldNumeric*>(field);
    if (!number) throw Error(fieldName + " is no number");
    if (auto target = targetOf(*this, *number, change))
        number->setValue(*target, serverSync, force, applyTime);
}

void GEUserData::setStringValue(const std::string& fieldName, const std::string& value, int64_t applyTime) {
    GEUDField* field = findField(*this, fieldName);
    if (!field) return;
    auto* text = dynamic_cast<GEUDFieldString*>(field);
    if (!text) throw Error(fieldName + " is no text");
    // Equal times pass: over a text of time 100, a change of time 100 is taken and one of 99 is
    // dropped.
    if (text->lastModificationTime() <= applyTime) text->setValue(value, applyTime);
}

// False covers several cases: a target within range, but also an unknown field, one that isn't
// numeric and an empty change. Unlike in setIntValue, the wrong kind of field is only logged.
bool GEUserData::checkValueOnOutOfRange(const std::string& fieldName, UDChange change) const {
    GEUDField* field = findField(*this, fieldName);
    if (!field) return false;
    auto* number = dynamic_cast<GEUDFieldNumeric*>(field);
    if (!number) {
        DebugConsole::log("Try to check if value out of range in not Numeric field", LogType::Warning);
        return false;
    }
    auto target = targetOf(*this, *number, change);
    return target && number->checkValueOnOutOfRange(*target);
}

}
