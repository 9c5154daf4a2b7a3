// Hard levels reward more gold.
#pragma once

#include "models/catalogue/LvlModel.h"

namespace game {

class HardLvlController {
public:
    // The level's board must be loaded; without it a level is an ordinary one.
    static bool isHardOrSuperHardLevel(const LvlModel& level);
    static int getHardLvlMultiplier(const LvlModel& level);
};

}
