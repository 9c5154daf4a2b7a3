// A heap that what bursts beside it digs away. The last hit goes on to what lies in it.
#pragma once

#include "level/board/Block.h"

namespace game {

class EarthBlock : public Block {
public:
    bool damage(DamageType type, bool makeCarpet = false, bool isSilent = false) override;
    bool isTarget() const override;
    static void describe(Describe<EarthBlock>&);
};

}
