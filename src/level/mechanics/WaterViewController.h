// Knows where water lies: below belts, and in holes that the ground encloses.
#pragma once

#include "level/board/GridBuilderExtension.h"

namespace game {

class WaterViewController : public GridBuilderExtension {
public:
    const std::set<IntVector2>& water() const { return water_; } // places of the whole grid
    bool isWater(IntVector2 place) const { return water_.contains(place); }

    void build(const InGameModel& level) override;
    static void describe(Describe<WaterViewController>&);

private:
    std::set<IntVector2> water_;
};

}
