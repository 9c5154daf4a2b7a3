// Numbers of levels as settings name them: "3, 7, 10-12".
#pragma once

#include "core/game.h"

namespace game {

class LevelNumbers {
public:
    // What is neither a number nor a range is passed over. Throws an Error for a range without end.
    static std::vector<int> read(const std::string& text);
};

}
