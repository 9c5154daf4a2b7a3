// No match cracks it, but blasts, combos and tools do. Once cracked it also feels what bursts beside it.
#pragma once

#include "level/board/Block.h"

namespace game {

class RockBlock : public Block {
public:
    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    bool damage(DamageType type, bool makeCarpet = false, bool isSilent = false) override;
    static void describe(Describe<RockBlock>&);
};

}
