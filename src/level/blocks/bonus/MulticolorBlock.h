// Matches nothing and acts in combos. A boost makes it find a partner by itself: a neighbour, else a block of the rarest
// colour. Any other hit just destroys it.
#pragma once

#include "level/board/Block.h"

namespace game {

class MulticolorBlock : public Block {
public:
    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    bool damage(DamageType type, bool makeCarpet = false, bool isSilent = false) override;

    static void describe(Describe<MulticolorBlock>&);

private:
    bool startCombo();
};

}
