#pragma once

#include "level/board/Block.h"

namespace game {

// A vine around a block. InGameIvyController lets it grow.
class IvyBlock : public Block {
public:
    static void describe(Describe<IvyBlock>&);
};

}
