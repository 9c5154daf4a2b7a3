// Counts and cuts texts with tags such as <b>: only letters that are seen count.
#pragma once

#include "core/game.h"

namespace game {

class StringExt {
public:
    static int richTextLength(const std::string& text);
    // The first letters with their tags, closed where they are still open. `remainder` opens them again.
    static std::string richTextSubString(const std::string& text, int letters, std::string& remainder);
    static std::string withoutTags(const std::string& text);
};

}
