// The goal to score points: all that bursts and all that is cleared brings some.
#pragma once

#include "level/board/Block.h"
#include "level/goals/WinCondition.h"

namespace game {

class WinConditionScoresOnStars : public WinCondition {
public:
    static constexpr const char* view = "scoreStar"; // that it is shown with
    static constexpr int forBlock = 100, forBonus = 300, forCell = 1000;

    bool isCell() const override { return false; }
    using WinCondition::isMatchedTarget;
    // No place is better than others.
    bool isMatchedTarget(const CellPosition&) const override { return false; }

    static void describe(Describe<WinConditionScoresOnStars>&);

protected:
    void readModel() override;
    void start() override;

private:
    void onBlockDestroyed(const Ref<Block>& block, bool isSilent);
};

}
