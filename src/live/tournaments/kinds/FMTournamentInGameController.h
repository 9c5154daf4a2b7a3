// Levels that are announced only don't count.
#pragma once

#include "live/tournaments/core/TournamentInGameController.h"

namespace game {

class FMTournamentInGameController : public TournamentInGameController {
public:
    static constexpr int comingSoonSeason = 35;

    using TournamentInGameController::TournamentInGameController;
    bool isTargetLevel() const override;
};

}
