// The moment when moves or time have run out: what the goals still want shines while the rest of the board steps back.
#pragma once

#include "level/board/AbstractInGameCycleController.h"

namespace game {

class NearLoss {
public:
    static constexpr double seconds = 0.9; // or until the player touches the screen

    static Steplet show(Ref<AbstractInGameCycleController> session);
};

}
