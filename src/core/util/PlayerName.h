// The name by which others know somebody.
#pragma once

#include "core/game.h"

namespace game {

class PlayerName {
public:
    static constexpr int longest = 16; // letters

    // As it can be shown wherever a name stands: in one line, without tags, and not too long.
    static std::string shown(const std::string& name);
};

}
