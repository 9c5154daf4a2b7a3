// Takes the colour of the first match beside it. From then on only that colour reaches it from beside.
#pragma once

#include "level/board/Block.h"

namespace game {

class LanternBlock : public Block {
public:
    Event<int> onLinkBitChangedEvent; // its colour, for good

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    bool damage(DamageType type, bool makeCarpet = false, bool isSilent = false) override;
    bool damagableForDamageType(DamageType) const override { return isDamagable; }
    static void describe(Describe<LanternBlock>&);

private:
    void onBeforeDamage(const CellPositions& positions, DamageType type);
    void setDamageLinkBit(int colour);

    int myNewLinkBit_ = 0; // of the damage that is under way beside it
};

}
