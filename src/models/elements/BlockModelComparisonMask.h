// Which properties of two block models are compared.
#pragma once

#include "core/json/BaseModel.h"

namespace game {

class BlockModelComparisonMask : public BaseModel {
public:
    // Powers of two, so that flags combine: LinkBit and Dynamic together are 5.
    enum Bit { LinkBit = 1, MinBlockInMatch3 = 2, Dynamic = 4, LifeCount = 8, DamageByPass = 16, View = 32 };

    explicit BlockModelComparisonMask(int mask = 0) : mask_(mask) {}
    bool has(Bit bit) const { return mask_ & bit; }
    // Other bits stay as they are: clearing Dynamic in 5 gives 5 & ~4 = 1.
    void set(Bit bit, bool on) { mask_ = on ? mask_ | bit : mask_ & ~bit; }
    static void describe(Describe<BlockModelComparisonMask>&);

private:
    int mask_;
};

}
