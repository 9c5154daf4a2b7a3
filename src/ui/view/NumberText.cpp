/*
 * Regroups each run of digits in a text by thousands and leaves what stands between them as it is.
 */
#include "ui/view/NumberText.h"

#include "ui/view/AnimatableLabel.h"

namespace game {

std::string NumberText::of(int64_t number) { return within(std::to_string(number)); }

std::string NumberText::within(std::string text) {
    constexpr const char* digits = "0123456789";
    for (size_t from = text.find_first_of(digits); from != text.npos;) {
        // A number at the very end finds no other character behind it, so npos is cut down to the
        // length.
        size_t end = std::min(text.find_first_not_of(digits, from), text.size());
        std::string number = AnimatableLabel::spaced(text.substr(from, end - from), 3);
        text.replace(from, end - from, number);
        // Goes on behind the regrouped number, which may have grown: "4000" takes four places, "4
        // 000" five.
        from = text.find_first_of(digits, from + number.size());
    }
    return text;
}

}
