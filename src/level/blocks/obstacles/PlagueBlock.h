// Ink over a block. InGamePlagueController lets it spread.
#pragma once

#include "level/board/Block.h"

namespace game {

class PlagueBlock : public Block {
public:
    static void describe(Describe<PlagueBlock>&);
};

}
