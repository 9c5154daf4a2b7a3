#pragma once

#include "level/board/Block.h"

namespace game {

// Ink over a block. InGamePlagueController lets it spread.
class PlagueBlock : public Block {
public:
    static void describe(Describe<PlagueBlock>&);
};

}
