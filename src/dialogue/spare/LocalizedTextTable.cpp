/*
 * Looks texts up as in a grid: the field's name picks the row, and the language's place in the
 * list picks the value in it.
 */
#include "dialogue/spare/LocalizedTextTable.h"

#include "dialogue/DialogueLocalization.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE(LocalizedTextTable::LocalizedTextField) {
    d.field("name", &LocalizedTextTable::LocalizedTextField::name);
    d.field("values", &LocalizedTextTable::LocalizedTextField::values);
}
DESCRIBE(LocalizedTextTable) {
    d.base<Assetlet>();
    d.field("languages", &LocalizedTextTable::languages);
    d.field("fields", &LocalizedTextTable::fields);
}

bool LocalizedTextTable::containsField(const std::string& fieldName) const {
    return std::ranges::find(fields, fieldName, &LocalizedTextField::name) != fields.end();
}

std::string LocalizedTextTable::getText(const std::string& fieldName) const {
    std::string language = DialogueLocalization::language();
    // An empty language means the first column. An unknown one gives the place behind the last:
    // with two languages that is 2, which is out of range for two values, so the result is empty.
    // A field must therefore not have more values than there are languages.
    auto found = language.empty() ? languages.begin() : std::ranges::find(languages, language);
    auto field = std::ranges::find(fields, fieldName, &LocalizedTextField::name);
    size_t place = size_t(found - languages.begin());
    return field != fields.end() && place < field->values.size() ? field->values[place] : "";
}

}
