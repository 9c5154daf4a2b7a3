// Chooses what the generators of a level drop next, so that the level stays on its way for this player: it plays some
// hundred refills on simulated boards and puts the best into the generators' queues. The search runs on a worker; it ends
// with the level, and what it would have found is dropped.
//
// Bots ask the same search for the best swap.
#pragma once

#include "engine/base/Job.h"
#include "engine/base/JobResult.h"
#include "level/adaptive/search/GameStateFactory.h"
#include "level/adaptive/search/NextStateChooser.h"
#include "level/board/AbstractInGameCycleController.h"

namespace game {

class Adaptivity : public Scriptlet {
public:
    // Beside the grid of a session whose board is built. `simpleMode`: many refills, each looked at once, as the play
    // needs it. Else few, with the swaps that may follow.
    static Ref<Adaptivity> create(const Ref<AbstractInGameCycleController>& session, bool simpleMode);

    // One pass. It ends with didMagicEvent, whatever becomes of it; until then another one can't begin.
    void doMagic(float karma);
    bool isSearching() const { return pass_.keepWaiting(); }
    Event<> didMagicEvent;
    float additionalCollapsePenalty = 0; // the more, the rarer are cascades

    // `randomStepChance`: how often it is content with the next best one.
    void computeBestPlayerMove(float randomStepChance);
    Event<std::optional<simulation::Move>> bestPlayerMoveComputed; // rows and columns of the played sector
    // Goes down the list, each step with that chance, but never far below the best.
    static std::optional<simulation::StateWithValue> chooseMove(std::vector<simulation::StateWithValue> moves,
                                                                float randomStepChance, Random& random);

    // Never null; others may read the board in another way.
    std::unique_ptr<IGameStateFactory> gameStateFactory;
    std::optional<Snapshot> getCurrentGameState() const { return gameStateFactory->createGameState(); }
    // A blast, or a match that gathers, is on its way there.
    static bool isDoomed(const CellPosition& position);
    void countDrop(const CellPosition& place, int blockId); // a block has entered there

    // For the log
    int passes = 0, searches = 0, statesConsidered = 0;

    void onDestroy() override;
    static void describe(Describe<Adaptivity>&);

private:
    struct Found {
        simulation::GenerationQueues queues;
        int considered = 0;
    };
    struct Search;

    AdaptivityVersionModel version() const;
    void begin(Snapshot start, float karma);
    void removeDoomed(simulation::GameState& board) const;
    Search prepare(Snapshot start, bool simpleMode);
    void applyGameState(const simulation::GenerationQueues& queues);
    void onFound(const JobResult<Found>& found);

    Ref<AbstractInGameCycleController> session_;
    simulation::GeneratorMap generatorCells_; // of the last pass
    simulation::ColourBalance colours_;
    bool simpleMode_ = true;
    Job pass_, playerSearch_;
};

}
