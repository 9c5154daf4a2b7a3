// When it bursts, random blocks fly out of it to random places. The player waits until they have landed.
#pragma once

#include "level/board/Block.h"

namespace game {

class SurpriseBlock : public Block {
public:
    double startFlyDelay = 0.3; // seconds

    static void describe(Describe<SurpriseBlock>&);

protected:
    void onDestroy(bool isSilent) override;
};

}
