// Chests that open with the player's own gold medals.
#pragma once

#include "live/tournaments/core/TournamentSubTargetsController.h"
#include "live/tournaments/kinds/AttemptTournamentController.h"

namespace game {

class AttemptSubTargetsController : public TournamentSubTargetsController {
public:
    explicit AttemptSubTargetsController(AttemptTournamentController& controller)
        : TournamentSubTargetsController(controller), controller_(controller) {}

    int collected() const override { return controller_.goldMedals(); }
    int contribution() const override { return levelsCounter_; }
    void countLevel() { ++levelsCounter_; }

private:
    AttemptTournamentController& controller_;
    int levelsCounter_ = 0; // won since the last chest
};

}
