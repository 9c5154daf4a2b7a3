// For what takes the machine's time: a server's answer, another process, a file. The game's clock doesn't run ahead of an answer that
// it awaits, so no time-out of the game, and no test, depends on how busy the machine is.
#pragma once

#include "engine/libs/Web.h"
#include "tests/support/TestEngine.h"

#include <unistd.h>

namespace game {

// Lets time pass until it is so, but not for ever.
template<class Condition> bool waitFor(engine::TestEngine& game, Condition isSo) {
    constexpr double frame = 0.01;
    for (int i = 0; i < 60'000 && !isSo(); ++i) {
        game.frames(1, frame);
        engine::Web::wait(frame);
        usleep(500);
    }
    return bool(isSo());
}

}
