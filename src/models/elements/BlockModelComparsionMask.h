/*
 * Keeps a set of flags in one int, where each flag has a bit of its own, so Set changes one
 * without touching the rest; a default mask has none.
 */
#pragma once

#include "core/util/BaseModel.h"

namespace game {

// Which properties of two block models are compared.
class BlockModelComparsionMask : public BaseModel {
public:
    enum Bit { LinkBit = 1, MinBlockInMatch3 = 2, Dynamic = 4, LifeCount = 8, DamageByPass = 16, View = 32 };

    explicit BlockModelComparsionMask(int mask = 0) : mask_(mask) {}
    bool Has(Bit bit) const { return mask_ & bit; }
    void Set(Bit bit, bool on) { mask_ = on ? mask_ | bit : mask_ & ~bit; }
    static void describe(Describe<BlockModelComparsionMask>&);

private:
    int mask_;
};

}
