// Mud on a block. What bursts in one match with it doesn't count. A blast only washes it off.
#pragma once

#include "level/board/Block.h"

namespace game {

class DirtyBlock : public Block {
public:
    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<DirtyBlock>&);

private:
    void onBeforeDamage(const CellPositions& positions, DamageType type);
};

}
