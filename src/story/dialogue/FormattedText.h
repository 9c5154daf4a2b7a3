#pragma once

#include "core/game.h"

namespace game {

// A text of the story as it is shown: "[var=Name]" became the value of that variable, and "|" a new line.
struct FormattedText {
    std::string text;

    static FormattedText parse(const std::string& rawText);
};

}
