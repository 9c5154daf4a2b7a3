#pragma once

#include "level/board/Block.h"

namespace game {

// Rises by one row after each move. InGameEventsController lets it fly.
class ButterflyBlock : public Block {
public:
    static void describe(Describe<ButterflyBlock>&);
};

}
