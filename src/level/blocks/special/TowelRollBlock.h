// Its last hit rolls it out in four ways to the ends of its row and column: that hits what lies there and lays carpet.
#pragma once

#include "level/board/Block.h"

namespace game {

class TowelRollBlock : public Block {
public:
    static void describe(Describe<TowelRollBlock>&);

protected:
    void onDestroy(bool isSilent) override;
};

}
