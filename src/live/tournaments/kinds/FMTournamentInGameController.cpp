/*
 * Lets a level count only if the base accepts it and its episode isn't of comingSoonSeason.
 */
#include "live/tournaments/kinds/FMTournamentInGameController.h"

#include "models/catalogue/EpisodeModel.h"

namespace game {

bool FMTournamentInGameController::isTargetLevel() const {
    return TournamentInGameController::isTargetLevel() &&
           session()->currentLvl()->episode()->seasonId() != comingSoonSeason;
}

}
