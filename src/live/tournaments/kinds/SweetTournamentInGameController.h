// A scoop for each won level.
#pragma once

#include "live/tournaments/kinds/FMTournamentInGameController.h"
#include "live/tournaments/kinds/SweetTournamentController.h"

namespace game {

class SweetTournamentInGameController : public FMTournamentInGameController {
public:
    explicit SweetTournamentInGameController(const Ref<SweetTournamentController>& controller)
        : FMTournamentInGameController(controller) {}
    // Has to equal the points that onLevelWon() puts into scores, since the level's sign and the
    // popup before a loss promise this number.
    int winBrings() const override { return 1; }

protected:
    void onLevelWon() override;
};

}
