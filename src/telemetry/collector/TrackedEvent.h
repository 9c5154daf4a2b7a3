// What happened, as a tracker notes it.
#pragma once

#include "core/game.h"

namespace game {

struct TrackedEvent {
    std::string name;
    std::map<std::string, std::string> args;
    int64_t timestamp = 0; // seconds since 1970
};

}
