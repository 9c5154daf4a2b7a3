/*
 * Turns a name into one short line that can be shown. A single pass drops tags and invisible
 * letters, shrinks each run of gaps to one blank, and stops at the longest length. A name made
 * only of such things comes out empty.
 */
#include "core/util/PlayerName.h"

#include "engine/base/Text.h"

namespace game {

// Those that turn the direction of the letters round, or aren't seen at all.
static bool isInvisible(char32_t letter) {
    constexpr std::pair<char32_t, char32_t> ranges[]{
        {0xad, 0xad},     {0x34f, 0x34f},   {0x61c, 0x61c},   {0x115f, 0x1160}, {0x17b4, 0x17b5},
        {0x180b, 0x180f}, {0x200b, 0x200f}, {0x202a, 0x202e}, {0x2060, 0x206f}, {0x3164, 0x3164},
        {0xfe00, 0xfe0f}, {0xfeff, 0xfeff}, {0xffa0, 0xffa0}, {0xfff0, 0xfffb}, {0xe0000, 0xe0fff}};
    return std::ranges::any_of(ranges,
                               [=](auto& range) { return letter >= range.first && letter <= range.second; });
}

static bool isGap(char32_t letter) {
    constexpr char32_t others[]{0x1680, 0x2028, 0x2029, 0x202f, 0x205f, 0x2800, 0x3000};
    // Control characters count as gaps too, so a line break becomes a blank.
    return letter <= ' ' || (letter >= 0x7f && letter <= 0xa0) || (letter >= 0x2000 && letter <= 0x200a) ||
           std::ranges::count(others, letter);
}

std::string PlayerName::shown(const std::string& name) {
    constexpr size_t mostBytes = 4000; // tags may take most of it
    std::u32string all = Text::letters(name.substr(0, mostBytes)), letters;
    for (size_t i = 0; i < all.size() && letters.size() < size_t(longest); ++i) {
        // A tag reaches to the next '>'. A '<' without one is dropped alone, and the text after it
        // stays.
        size_t tagEnd = all[i] == '<' ? all.find(U'>', i) : all.npos;
        if (tagEnd != all.npos)
            i = tagEnd;
        else if (isGap(all[i]))
            letters += letters.empty() || letters.back() == ' ' ? U"" : U" ";
        else if (!isInvisible(all[i]) && all[i] != '<' && all[i] != '>')
            letters += all[i];
    }
    // At most one blank can be last, as runs were shrunk; a name cut right after a gap has one,
    // too.
    if (letters.ends_with(U' ')) letters.pop_back();
    return Text::fromLetters(letters);
}

}
