// Ways to run routines.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class StepletExtensions {
public:
    using OnException = Action<std::exception>; // takes a const std::exception&

    // An exception of the routine, or of one that runs inside it, ends it and goes to the callback, or else into
    // the log.
    static StartedSteplet startStepletSafe(Scriptlet& owner, Steplet routine, OnException onException = {});

    // A routine that takes all the others one step further each frame, whatever they wait for, until all have ended.
    static Steplet waitAll(std::vector<Steplet> routines);
};

}
