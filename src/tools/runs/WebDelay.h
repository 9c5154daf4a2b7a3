// For who lets time pass faster than it does, and wants the same each time: every answer of the network comes so many of the
// game's seconds after its request, however long the machine takes.
//
//   WebDelay::set([] { return 0.2; });   until the engine ends
//
// The function is asked with each request, before that leaves.
#pragma once

#include "core/game.h"

namespace game {

class WebDelay {
public:
    static void set(std::function<double()> seconds);
};

}
