// A rocket. It waits beside what it came from until it is sent to a position, which it hits. It never stands on the board.
#pragma once

#include "level/board/Block.h"

namespace game {

class HelperBlock : public Block {
public:
    Ref<CellPosition> startCellPos;
    std::shared_ptr<const BlockModel> load; // a bomb that goes off at the target, or null
    bool isStray = false;                   // nobody needs what it hits

    Steplet startEffect(Ref<CellPosition> target); // until it has hit; the target stays locked for so long

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<HelperBlock>&);
};

}
