/*
 * Registers the window that marks the player's present league.
 */
#include "live/tournaments/windows/TournamentLeagueInfo.h"

namespace game {

DESCRIBE(TournamentLeagueInfo) {
    d.base<TournamentPopup>();
    d.field("leaguePanel", &TournamentLeagueInfo::leaguePanel);
}

}
