#pragma once

#include "level/blocks/base/Block.h"

namespace game {

// A bonus that takes what is around it along, ring by ring.
class BombBlock : public Block {
public:
    static constexpr double ringDelay = 0.05; // seconds

    static int RadiusOf(const BlockModel& model); // 0: it is none
    int extraRadius = 0;                          // from a bonus that it was swapped with

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    void destroySelf(bool isSilent = false) override;

    static void describe(Describe<BombBlock>&);
};

}
