// A vine around a block. InGameIvyController lets it grow.
#pragma once

#include "level/board/Block.h"

namespace game {

class IvyBlock : public Block {
public:
    static void describe(Describe<IvyBlock>&);
};

}
