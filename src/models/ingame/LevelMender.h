// Makes the best of a faulty level that came from elsewhere.
#pragma once

#include "models/ingame/InGameModel.h"

namespace game {

class LevelMender {
public:
    // Takes out what the validator finds wrong, with the goals that then can't be reached, and logs it. False: what is left
    // can't be played.
    static bool mend(InGameModel& level);
};

}
