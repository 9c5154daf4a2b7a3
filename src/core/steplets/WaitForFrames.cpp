/*
 * Counts how often it is asked to wait and lets go after the set number of times.
 */
#include "core/steplets/WaitForFrames.h"

#include "core/log/DebugConsole.h"

namespace game {

WaitForFrames::WaitForFrames(int frames) : waitTill_(std::max(frames, 1)) {
    if (frames < 1)
        DebugConsole::log("Cant wait till not positive frame count, waitTill has been set to 1",
                          LogType::Warning);
}

bool WaitForFrames::keepWaiting() {
    // For 2 frames the answers are true, true and false; the reset then readies it for another
    // wait.
    if (frameCount_++ < waitTill_) return true;
    frameCount_ = 0;
    return false;
}

}
