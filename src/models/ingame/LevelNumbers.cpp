/*
 * Spells out a comma list of numbers and ranges as single numbers, in the order of the text and
 * with doubles kept.
 */
#include "models/ingame/LevelNumbers.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"

namespace game {

std::vector<int> LevelNumbers::read(const std::string& text) {
    constexpr int most = 1000;
    std::vector<int> numbers;
    for (auto& entry : Text::split(text, ",")) {
        auto ends = Text::split(entry, "-");
        auto first = Text::parse<int>(Text::trim(ends.front())),
             last = Text::parse<int>(Text::trim(ends.back()));
        if (!first || !last || ends.size() > 2) continue;
        // Widened first, since the difference of two ints can overflow. "1-1000" gives 999 and
        // passes, "1-1001" throws.
        if (int64_t(*last) - *first >= most) throw Error("its levels are too many");
        for (int number = *first; number <= *last; ++number) numbers.push_back(number);
    }
    return numbers;
}

}
