// Rises by one row after each move. InGameEventsController lets it fly.
#pragma once

#include "level/board/Block.h"

namespace game {

class ButterflyBlock : public Block {
public:
    static void describe(Describe<ButterflyBlock>&);
};

}
