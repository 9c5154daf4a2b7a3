// Numbers and versions out of texts that people or servers wrote, and texts for requests.
#pragma once

#include "core/game.h"
#include "engine/base/OrderedMap.h"

namespace game {

class StringTools {
public:
    // A number with a point, a comma or the Arabic decimal sign. floatParse gives 0 for an empty text and throws
    // BadValue for one that is no number.
    static std::optional<float> floatTryParse(std::string_view text);
    static float floatParse(std::string_view text);

    // The first number, as people of any country write it: "US$ 4,99", "1.299,00 €". One or two digits follow the
    // decimal sign, or more when only a 0 stands before it; other signs part thousands.
    static std::optional<float> tryExtractFloat(std::string_view text);
    // The first version of up to four numbers, as in "Version 1.2.3 (45)".
    static std::optional<std::string> tryExtractVersion(std::string_view text);

    static std::string byteToHex(std::span<const uint8_t> bytes); // "00AB"

    // The least number of letters to add, take out or change to turn one text into the other.
    static int levensteinDistance(std::string_view s, std::string_view t);
    // Those that are most like a word, the nearest first.
    static std::vector<std::string> nearest(const std::string& word, std::vector<std::string> words,
                                            size_t count);
    // ", did you mean happy?" for "hapy"; empty when nothing comes near.
    static std::string didYouMean(const std::string& word, const std::vector<std::string>& words);

    // Always the same number for a name. Two names hardly ever have the same one, but may.
    static int idOf(std::string_view name);

    // Percent signs for all but letters, digits and "-._~", as in an address.
    static std::string escape(std::string_view text);

    // The body of a request to the game's server: the parameter "data" alone, or in the legacy form, or without
    // such a parameter, all of them as "a=1&b=2".
    static std::string escapeAndSerialize(const OrderedMap<std::string, std::string>& parameters,
                                          bool dontUseLegacy);

    template<class T, class... Values> static bool isOneOf(const T& operand, const Values&... values) {
        return ((operand == values) || ...);
    }
};

}
