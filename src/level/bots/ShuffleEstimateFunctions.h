// What an automatic player looks for in a swap. All but the first and the last know the goals or blocks of one session.
#pragma once

#include "level/board/AbstractInGameCycleController.h"
#include "level/bots/IShuffleEstimateFunction.h"

namespace game {

// Many hits.
class MaxDamageShuffleEstimateFunction : public IShuffleEstimateFunction {
public:
    float k = 0.2f;
    const char* debugName() const override { return "maxDmg"; }
    float estimate(const ShuffleDescription& shuffle,
                   const CellPositions& damagedCellPositions) const override;
};

// What serves the goals counts more the fewer moves are left.
class GoalShuffleEstimateFunction : public IShuffleEstimateFunction {
public:
    float k = 2;

protected:
    explicit GoalShuffleEstimateFunction(const AbstractInGameCycleController& session) : session_(session) {}
    float weight() const;

    const AbstractInGameCycleController& session_;
};

// Blocks that have to leave the board come down.
class DropBlockShuffleEstimateFunction : public GoalShuffleEstimateFunction {
public:
    explicit DropBlockShuffleEstimateFunction(const AbstractInGameCycleController& session);
    const char* debugName() const override { return "dropBlock"; }
    float estimate(const ShuffleDescription& shuffle,
                   const CellPositions& damagedCellPositions) const override;

private:
    int countTargets(const CellPosition& position) const;

    std::set<int> targets_; // models
};

// What the goals want is hit.
class DamageTargetElementShuffleEstimateFunction : public GoalShuffleEstimateFunction {
public:
    explicit DamageTargetElementShuffleEstimateFunction(const AbstractInGameCycleController& session);
    const char* debugName() const override { return "target"; }
    float estimate(const ShuffleDescription& shuffle,
                   const CellPositions& damagedCellPositions) const override;

private:
    std::set<int> blocks_, cells_; // models
};

// Dangerous blocks and obstacles are hit.
class DamageConcreteElementShuffleEstimateFunction : public IShuffleEstimateFunction {
public:
    float k = 1;
    const char* debugName() const override { return "badBlocks"; }
    float estimate(const ShuffleDescription& shuffle,
                   const CellPositions& damagedCellPositions) const override;
};

// A match of four or more leaves a bonus.
class CreateBonusShuffleEstimateFunction : public IShuffleEstimateFunction {
public:
    float k = 2;
    const char* debugName() const override { return "bonus"; }
    float estimate(const ShuffleDescription& shuffle,
                   const CellPositions& damagedCellPositions) const override;
};

}
