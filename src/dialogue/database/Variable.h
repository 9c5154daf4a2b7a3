// Something that the story remembers; the field "Initial Value" tells its type.
#pragma once

#include "dialogue/database/Asset.h"

namespace game::parlivo {

// Holds no data of its own: getters and setters all work on the inherited fields under one title,
// so the value and its type can't drift apart.
class Variable : public Asset {
public:
    static constexpr const char* initialValueTitle = "Initial Value";

    // Looked up at each call, so it follows when the field is replaced.
    FieldType type() const;
    std::string initialValue() const { return Field::lookupValue(fields, initialValueTitle); }
    float initialFloatValue() const { return Field::lookupFloat(fields, initialValueTitle); }
    bool initialBoolValue() const { return Field::lookupBool(fields, initialValueTitle); }
    void setInitialValue(const std::string& value) { Field::setValue(fields, initialValueTitle, value); }
    void setInitialFloatValue(float value) { Field::setValue(fields, initialValueTitle, value); }
    void setInitialBoolValue(bool value) { Field::setValue(fields, initialValueTitle, value); }
    static void describe(Describe<Variable>&);
};

}
