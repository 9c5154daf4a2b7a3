// Bonuses that are left in a sector fly along into the next one.
#pragma once

#include "level/board/GridBuilderExtension.h"

namespace game {

class BonusLuggage : public GridBuilderExtension {
public:
    void build(const InGameModel& level) override;
    static void describe(Describe<BonusLuggage>&);

private:
    Steplet follow();
    void bring();
};

}
