// One named value of a record of the story. Records have open lists of them; the first of a name counts.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game::parlivo {

enum class FieldType { Text, Number, Boolean, Files, Localization, Actor, Item, Location };

struct Field {
    std::string title, value;
    FieldType type = FieldType::Text;
    std::string typeString = {}; // as the author's tool wrote it

    static const Field* lookup(const std::vector<Field>& fields, std::string_view title);
    // What is missing or can't be read is empty, 0 or false.
    static const std::string& lookupValue(const std::vector<Field>& fields, std::string_view title);
    static int lookupInt(const std::vector<Field>& fields, std::string_view title);
    static float lookupFloat(const std::vector<Field>& fields, std::string_view title);
    static bool lookupBool(const std::vector<Field>& fields, std::string_view title);
    // In the player's language if somebody wrote it: "title ru", "title_ru" or "title-ru".
    static const std::string& lookupLocalizedValue(const std::vector<Field>& fields, std::string_view title);

    static void setValue(std::vector<Field>& fields, const std::string& title, const std::string& value,
                         FieldType type = FieldType::Text);
    static void setValue(std::vector<Field>& fields, const std::string& title, bool value);
    static void setValue(std::vector<Field>& fields, const std::string& title, int value);
    static void setValue(std::vector<Field>& fields, const std::string& title, float value);
    static void deleteEmptyFields(std::vector<Field>& fields);

    static void describe(Describe<Field>&);
};

}
