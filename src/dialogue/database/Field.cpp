/*
 * Finds, reads and changes the values in a record's list of fields, by exact title. Values are
 * kept as text: the readers go through lookup and convert at each call, and the typed setters
 * convert back and end in the setter for strings. That one changes the first field of the title or
 * appends a new one, so it never adds a second of the same name.
 */
#include "dialogue/database/Field.h"

#include "dialogue/DialogueLocalization.h"
#include "engine/base/Describe.h"
#include "engine/base/Text.h"

namespace game::parlivo {

DESCRIBE_ENUM(FieldType, Text, Number, Boolean, Files, Localization, Actor, Item, Location);

DESCRIBE(Field) {
    d.space("Parlivo");
    d.field("title", &Field::title);
    d.field("value", &Field::value);
    d.field("type", &Field::type);
    d.field("typeString", &Field::typeString);
}

// The pointer leads into the list itself, so it holds only until fields are added or erased.
const Field* Field::lookup(const std::vector<Field>& fields, std::string_view title) {
    auto found = std::ranges::find(fields, title, &Field::title);
    return found == fields.end() ? nullptr : &*found;
}

const std::string& Field::lookupValue(const std::vector<Field>& fields, std::string_view title) {
    // Static, because a reference to it is returned and has to outlive the call.
    static const std::string none;
    auto* field = lookup(fields, title);
    return field ? field->value : none;
}

int Field::lookupInt(const std::vector<Field>& fields, std::string_view title) {
    return engine::Text::parse<int>(lookupValue(fields, title)).value_or(0);
}

float Field::lookupFloat(const std::vector<Field>& fields, std::string_view title) {
    return engine::Text::parse<float>(lookupValue(fields, title)).value_or(0);
}

bool Field::lookupBool(const std::vector<Field>& fields, std::string_view title) {
    // "True" and "TRUE" count as well; "1" and "yes" are false.
    return engine::Text::lower(lookupValue(fields, title)) == "true";
}

const std::string& Field::lookupLocalizedValue(const std::vector<Field>& fields, std::string_view title) {
    // Without a language the plain title is read at once. With "ru", a blank "Title ru" is passed
    // over and a filled "Title_ru" is taken. Trimming serves only this test; the value is returned
    // with its spaces.
    if (std::string language = DialogueLocalization::language(); !language.empty())
        for (char separator : {' ', '_', '-'})
            if (auto* field = lookup(fields, std::string(title) + separator + language);
                field && !engine::Text::trim(field->value).empty())
                return field->value;
    return lookupValue(fields, title);
}

void Field::setValue(std::vector<Field>& fields, const std::string& title, const std::string& value,
                     FieldType type) {
    auto found = std::ranges::find(fields, title, &Field::title);
    if (found == fields.end()) {
        fields.push_back({title, value, type});
    } else {
        found->value = value;
        // The type is replaced along with the value, but typeString stays as it was.
        found->type = type;
    }
}
// Pass texts as std::string: a bare literal as the value would convert to bool and end up here.
void Field::setValue(std::vector<Field>& fields, const std::string& title, bool value) {
    setValue(fields, title, engine::Text::toText(value), FieldType::Boolean);
}
void Field::setValue(std::vector<Field>& fields, const std::string& title, int value) {
    setValue(fields, title, engine::Text::toText(value), FieldType::Number);
}
void Field::setValue(std::vector<Field>& fields, const std::string& title, float value) {
    setValue(fields, title, engine::Text::toText(value), FieldType::Number);
}

void Field::deleteEmptyFields(std::vector<Field>& fields) {
    // A value of spaces is not empty and stays.
    std::erase_if(fields, [](auto& field) { return field.value.empty(); });
}

}
