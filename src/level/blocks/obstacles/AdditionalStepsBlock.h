#pragma once

#include "level/board/Block.h"

namespace game {

// Gives moves at once when it bursts.
class AdditionalStepsBlock : public Block {
public:
    static void describe(Describe<AdditionalStepsBlock>&);

protected:
    void onDestroy(bool isSilent) override;
};

}
