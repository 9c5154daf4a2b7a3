// How somebody goes about his visits. Each is an ordinary one that is easily forgotten where windows are made to come by
// themselves.
#pragma once

#include "core/game.h"
#include "engine/base/Random.h"

namespace game {

struct Routine {
    bool staysInMemory = false;   // between two visits the phone is only put away
    bool goesOn = false;          // with "Next", until a level is lost
    bool isInHurry = false;       // "Play" is touched within four seconds
    bool leavesAtOnce = false;    // after a level
    bool leavesLastTask = false;  // of a day of the story
    bool closesAllAtOnce = false; // and takes nothing that could be taken
    std::vector<int> evenings{};  // of the week, 0 to 6, on which alone he comes, and wins one level

    static std::vector<std::string> names();
    // "mixed" is another one at each call.
    static Routine of(const std::string& name, Random& chance);
};

}
