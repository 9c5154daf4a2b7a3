// Numbers as players see them all: with a gap between thousands.
#pragma once

#include "core/game.h"

namespace game {

class NumberText {
public:
    static std::string of(int64_t number);       // "4 000"
    static std::string within(std::string text); // "+1 350", "900/4 000"
};

}
