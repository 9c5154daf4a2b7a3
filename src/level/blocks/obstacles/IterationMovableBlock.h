// Walks from block to block: so many steps each time, in the directions that its model allows.
#pragma once

#include "level/blocks/obstacles/MovableBlock.h"

namespace game {

class IterationMovableBlock : public MovableBlock {
public:
    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    static void describe(Describe<IterationMovableBlock>&);

protected:
    void applyMoving() override;
    void slowDown() { --minimumSpeed_, --maximumSpeed_; }

private:
    Ref<CellPosition> calculateStep(const Ref<CellPosition>& from) const; // itself when there is no way

    int minimumSpeed_ = 0, maximumSpeed_ = 0; // steps a move
};

// An ice machine that only walks. No element of today's levels is one.
class IceGeneratorBlockLegacy : public IterationMovableBlock {
public:
    static void describe(Describe<IceGeneratorBlockLegacy>&);
};

}
