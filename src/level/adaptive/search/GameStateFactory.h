// Reads the played sector into a simulated board. What an element is there stands in its row of InGameModelsCollection.
#pragma once

#include "level/adaptive/search/IGameStateFactory.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/collapse/FallWays.h"
#include "level/goals/WinCondition.h"

namespace game {

class GameStateFactory : public IGameStateFactory {
public:
    // For a session whose board is built. Only the goals of that moment are simulated.
    explicit GameStateFactory(Ref<AbstractInGameCycleController> session);

    std::optional<Snapshot> createGameState() override;

    // The ends of the wanted band of each goal, by the share of the level that has passed.
    using Curve = std::function<float(float)>;
    std::vector<std::pair<Curve, Curve>> getTargetWinConditionProgresses() const;

private:
    void initWinConditions();
    void readGround();
    void readGoals(Snapshot& snapshot) const;
    static void readCells(const CellPosition& position, simulation::GameState& board);
    static void readBlocks(const CellPosition& position, simulation::GameState& board);
    static void readPartsOfLargeBlocks(const InGameGrid& grid, simulation::GameState& board);

    Ref<AbstractInGameCycleController> session_;
    std::vector<std::shared_ptr<WinCondition>> winConditions_;
    FallWays ways_;                  // that the ground was read from
    simulation::LevelTables ground_; // with the goals, but not how much of each is wanted
};

}
