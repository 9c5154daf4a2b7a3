// What a boost does to a level, whether the player took it along or got it with more moves.
#pragma once

#include "level/board/AbstractInGameCycleController.h"

namespace game {

class LevelBoost {
public:
    static bool isKnown(const std::string& boost); // by the name of its resource
    // It gives moves or seconds, or places a block. Nothing for others.
    static void use(AbstractInGameCycleController& session, const std::string& boost);
};

}
