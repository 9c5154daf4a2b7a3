/*
 * Guards a routine by running it inside another that catches its exceptions, and joins several
 * routines into one.
 */
#include "core/steplets/StepletExtensions.h"

#include "core/log/DebugConsole.h"

namespace game {

static Steplet runSafely(Steplet routine, StepletExtensions::OnException onException) {
    try {
        // The routine is yielded inside the try block so that its exceptions arrive here. Those
        // not derived from std::exception aren't caught.
        co_yield routine;
    } catch (const std::exception& ex) {
        if (onException)
            onException(ex);
        else
            DebugConsole::log(ex);
    }
}

StartedSteplet StepletExtensions::startStepletSafe(Scriptlet& owner, Steplet routine,
                                                   OnException onException) {
    return owner.startSteplet(runSafely(std::move(routine), std::move(onException)));
}

// count_if steps every routine in each frame, where any_of would stop at the first unfinished one.
// An empty list ends at once.
Steplet StepletExtensions::waitAll(std::vector<Steplet> routines) {
    while (std::ranges::count_if(routines, [](Steplet& routine) { return routine.step(); })) co_yield nullptr;
}

}
