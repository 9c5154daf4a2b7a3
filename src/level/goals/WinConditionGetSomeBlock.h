// The goal to collect blocks. Those that count fly to its sign when they die, until there are enough.
#pragma once

#include "level/board/Block.h"
#include "level/goals/WinCondition.h"

namespace game {

class WinConditionGetSomeBlock : public WinCondition {
public:
    bool isCell() const override { return false; }
    using WinCondition::isMatchedTarget;
    bool isMatchedTarget(const CellPosition& position) const override;
    CellPositions servingPositions() const override;      // what no hit ends has to fall
    void removeBlockFromTargets(const Ref<Block>& block); // it doesn't count

    static void describe(Describe<WinConditionGetSomeBlock>&);

protected:
    void readModel() override;
    void start() override;
    void onComplete() override;

private:
    void onCreateBlock(const Ref<Block>& block);
    void onBlockDestroyed(const Ref<Block>& block, bool isSilent);

    std::vector<LifeRef<Block>> targetBlocks_;
};

}
