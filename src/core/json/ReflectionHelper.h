// The stored properties of a model class by their stored names, and their values as the texts of table cells.
#pragma once

#include "core/json/BaseModel.h"

namespace game {

class ReflectionHelper {
public:
    using Properties = std::map<std::string, const engine::Field*, std::less<>>;

    // Of the class and its bases. A name that is there twice keeps the first property, with a warning. From any thread.
    static const Properties& getModelPropertyInfo(const Type& modelType);

    static JSONNode getPropertyValue(const BaseModel& dataObject, const engine::Field& property);
    // Throws BadValue when the value doesn't fit.
    static void setPropertyValue(BaseModel& dataObject, const engine::Field& property, const JSONNode& value);

    // Dates are milliseconds since 1970, lists and structs JSON texts.
    static std::string getPropertyValueAsString(const BaseModel& dataObject, const engine::Field& property);
    // No data (an empty cell): the start of 1970 for a date, an empty text for a text; anything else stays as it is.
    // Throws BadValue when the text doesn't fit.
    static void setPropertyValueFromString(BaseModel& dataObject, const engine::Field& property,
                                           const std::optional<std::string>& data);
};

}
