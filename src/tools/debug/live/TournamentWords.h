// The stages of a tournament, as acts and tools call them.
#pragma once

#include "live/tournaments/core/BaseTournamentController.h"

namespace game {

inline constexpr std::array<std::string_view, 7> tournamentStates{
    "INTRODUCTION", "QUALIFYING", "MAIN", "COUNTING", "REWARDING", "LEAGUE_UPDATE", "COMPLETED"};
static_assert(size_t(BaseTournamentController::States::Standby) == tournamentStates.size());

}
