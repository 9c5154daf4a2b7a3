// Finds the position to which a rocket flies: one that brings an open goal nearer, in three of ten cases what stands in the
// way of one, and any block when there is neither. For one rocket, at once:
//
//   HelperTargets targets(*session);
//   auto target = targets.getTargetPosition();
#pragma once

#include "level/goals/WinCondition.h"

namespace game {

class AbstractInGameCycleController;

class HelperTargets {
public:
    explicit HelperTargets(const AbstractInGameCycleController& session);

    Ref<CellPosition> getTargetPosition();    // null when there is nothing to hit
    bool isStray() const { return isStray_; } // that helps no goal

    static bool validateCellAsTarget(const CellPosition& position);
    // It takes more than one hit, so it is still worth one after a blast over the whole board.
    static bool validateCellPosAsDelayedTarget(const CellPosition& position);

private:
    void add(const Ref<CellPosition>& position);
    void addForBlocks(const WinCondition& goal);
    void addBelow(const CellPosition& position);
    void addForNewGround(const WinCondition& goal);
    void addForGround(const WinCondition& goal);
    void addAnyBlock();
    bool validateBlockAsTarget(const CellPosition& position) const;
    bool isBlockOfGoal(const CellPosition& position) const;

    const InGameGrid& grid_;
    std::vector<std::shared_ptr<WinCondition>> goals_, openGoals_;
    bool avoidsTargets_, isStray_ = false;
    CellPositions free_, found_;
    CellPositions boxes_;                        // to be collected, with rockets of their own
    std::set<std::string_view> forbiddenBlocks_; // types of models
};

}
