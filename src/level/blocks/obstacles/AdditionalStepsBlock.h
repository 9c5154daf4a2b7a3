// Gives moves at once when it bursts.
#pragma once

#include "level/board/Block.h"

namespace game {

class AdditionalStepsBlock : public Block {
public:
    static void describe(Describe<AdditionalStepsBlock>&);

protected:
    void onDestroy(bool isSilent) override;
};

}
