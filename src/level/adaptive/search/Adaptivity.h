// Chooses what the generators of a level drop next, so that the level stays on its way for this player: it plays some
// hundred refills on simulated boards and puts the best into the generators' queues. The search runs on a worker; it ends
// with the level, and what it finds after that is dropped.
//
// Bots ask the same search for the best swap.
#pragma once

#include "engine/base/Job.h"
#include "level/adaptive/search/IGameStateFactory.h"
#include "level/adaptive/search/SimpleGenerator.h"
#include "level/board/AbstractInGameCycleController.h"

namespace game {

class Adaptivity : public Scriptlet {
public:
    // Beside the session's grid. `simpleMode`: many refills, each looked at once, as the play needs it. Else few, with
    // the swaps that may follow.
    static Ref<Adaptivity> create(const Ref<AbstractInGameCycleController>& session, bool simpleMode);

    // One pass. It ends with didMagicEvent, whatever becomes of it.
    void doMagic(float karma);
    Event<> didMagicEvent;
    float additionalCollapsePenalty = 0; // for each further cascade of a refill

    // `randomStepChance`: how often it is content with the next best one.
    void computeBestPlayerMove(float randomStepChance);
    Event<std::optional<simulation::Move>> bestPlayerMoveComputed; // rows and columns of the played sector

    std::optional<Snapshot> getCurrentGameState() const;
    float getInGameDuration() const; // the share of the moves or seconds already used

    static void describe(Describe<Adaptivity>&);
};

}
