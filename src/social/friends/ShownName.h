#pragma once

#include "core/game.h"
#include "engine/base/Text.h"

namespace game {

// A person's name as it is shown, whatever the network tells: one line of 16 letters at most, without tags.
inline std::string shownName(const std::string& name) {
    constexpr size_t longest = 16, enough = 400; // letters; bytes that are looked at
    std::u32string shown;
    bool isInTag = false;
    for (char32_t letter : engine::Text::letters(std::string_view(name).substr(0, enough))) {
        if (letter == '\n' || letter == '\r') break;
        if (letter == '<' || letter == '>')
            isInTag = letter == '<';
        else if (!isInTag && letter >= ' ' && letter != 0xfffd)
            shown += letter;
    }
    if (shown.size() > longest) {
        shown.resize(longest - 1);
        shown += U'…';
    }
    return engine::Text::fromLetters(shown);
}

}
