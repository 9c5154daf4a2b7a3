// Puts off work to the next frame on the main thread, from any thread, in the order in which it comes.
#pragma once

#include "core/game.h"
#include "engine/base/Workers.h"

namespace game {

class InGThreadReturner {
public:
    static void addJumper(Action<> inGThread) { Workers::post(std::move(inGThread)); }
};

}
