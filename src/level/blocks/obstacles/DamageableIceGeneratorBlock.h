// A cooler on four positions. Each hit throws an ice cube onto a free block, as long as there are some.
#pragma once

#include "level/blocks/special/CompositeBlock.h"
#include "level/blocks/special/ICountdown.h"

namespace game {

class DamageableIceGeneratorBlock : public CompositeBlock, public virtual ICountdown {
public:
    int countdownValue() const override { return cubes_; } // that are left

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    bool damage(DamageType type, bool makeCarpet = false, bool isSilent = false) override;
    static void describe(Describe<DamageableIceGeneratorBlock>&);

private:
    void throwCube();

    int cubes_ = 0;
};

}
