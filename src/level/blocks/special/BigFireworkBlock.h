// Has a piece for each of some colours. A match or a combo beside it lights the piece of its colour. With the last one it
// begins to burn, then it goes off over the whole sector.
#pragma once

#include "level/blocks/special/CompositeBlock.h"

namespace game {

class BigFireworkBlock : public CompositeBlock {
public:
    static constexpr double burningTime = 1; // seconds

    struct Piece {
        int linkBit;
        bool isActive; // it is lit
    };
    const std::vector<Piece>& pieces() const { return pieces_; }
    bool isLinkBitAvailable(int linkBit) const; // a piece of that colour isn't lit yet

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    bool damage(DamageType, bool, bool) override { return false; }
    static void describe(Describe<BigFireworkBlock>&);

protected:
    void onInitializationCompleteTrigger() override;
    void onChildCompositeBlockDamage(const Ref<Block>&, bool) override {}

private:
    void onBeforeDamageListener(const CellPositions& positions, DamageType type);
    void onDamageType(const Ref<Block>& part, DamageType type);

    std::vector<Piece> pieces_;
    int damagingLinkBit_ = 0; // of the damage that is under way beside it
};

}
