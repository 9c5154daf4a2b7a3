#include "core/util/PlayerName.h"

#include "engine/base/Text.h"

namespace game {

// Those that turn the direction of the letters round, or aren't seen at all.
static bool isInvisible(char32_t letter) {
    return (letter >= 0x200b && letter <= 0x200f) || (letter >= 0x202a && letter <= 0x202e) ||
           (letter >= 0x2060 && letter <= 0x206f) || letter == 0xfeff;
}

static bool isGap(char32_t letter) {
    return letter <= ' ' || (letter >= 0x7f && letter <= 0xa0) || letter == 0x2028 || letter == 0x2029;
}

std::string PlayerName::shown(const std::string& name) {
    constexpr size_t mostBytes = 4000; // tags may take most of it
    std::u32string all = Text::letters(name.substr(0, mostBytes)), letters;
    for (size_t i = 0; i < all.size() && letters.size() < size_t(longest); ++i) {
        size_t tagEnd = all[i] == '<' ? all.find(U'>', i) : all.npos;
        if (tagEnd != all.npos)
            i = tagEnd;
        else if (isGap(all[i]))
            letters += letters.empty() || letters.back() == ' ' ? U"" : U" ";
        else if (!isInvisible(all[i]) && all[i] != '<' && all[i] != '>')
            letters += all[i];
    }
    if (letters.ends_with(U' ')) letters.pop_back();
    return Text::fromLetters(letters);
}

}
