// A lamp. It goes on, which collects it, when a cable beside it is hit and carries current.
#pragma once

#include "level/board/Block.h"

namespace game {

class ConductTargetBlock : public Block {
public:
    static void describe(Describe<ConductTargetBlock>&);
};

}
