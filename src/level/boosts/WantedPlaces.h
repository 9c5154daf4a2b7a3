// What each place of the played sector is worth to the goals that are still open, as far as a hit goes: who chooses a place
// for a tool or for a bonus asks this.
#pragma once

#include "level/session/BaseInGameCycleController.h"

namespace game {

class WantedPlaces {
public:
    explicit WantedPlaces(const BaseInGameCycleController& session);

    // 1 for each goal that a hit serves there, less for plain blocks.
    float worth(const CellPosition& position) const;

private:
    std::unordered_map<const CellPosition*, float> worth_;
};

}
