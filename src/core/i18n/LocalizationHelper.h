// Texts in several wordings, languages and their codes, dates in words.
#pragma once

#include "core/util/DateTime.h"

namespace game {

class LocalizationHelper {
public:
    // The texts of key1, key2, … as far as there are some; letter case of the key doesn't matter.
    static std::vector<std::string> getVariations(const std::string& key);

    // Languages by their English names, and their codes of two letters. Without a code: an empty text; for an unknown
    // code: English. Longer codes count by their first two letters.
    static std::string getISO(std::string_view language);
    static std::string getLanguage(std::string_view code);

    static std::string getDay(DateTime date); // "July 14", in the player's language
};

}
