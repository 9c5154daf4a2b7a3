/*
 * Keeps a story variable's start value in the field "Initial Value" of the inherited fields, not
 * in a member of its own. The text, number and bool accessors all work on that one field, so the
 * last setter called decides what each getter reads.
 */
#pragma once

#include "story/dialogue/database/Asset.h"

namespace game::parlivo {

// Something that the story remembers; the field "Initial Value" tells its type.
class Variable : public Asset {
public:
    FieldType type() const;
    std::string initialValue() const { return Field::lookupValue(fields, "Initial Value"); }
    float initialFloatValue() const { return Field::lookupFloat(fields, "Initial Value"); }
    bool initialBoolValue() const { return Field::lookupBool(fields, "Initial Value"); }
    void setInitialValue(const std::string& value) { Field::setValue(fields, "Initial Value", value); }
    void setInitialFloatValue(float value) { Field::setValue(fields, "Initial Value", value); }
    void setInitialBoolValue(bool value) { Field::setValue(fields, "Initial Value", value); }
    static void describe(Describe<Variable>&);
};

}
