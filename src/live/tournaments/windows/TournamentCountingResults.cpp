/*
 * Registers the window that counts down to the end of counting.
 */
#include "live/tournaments/windows/TournamentCountingResults.h"

namespace game {

DESCRIBE(TournamentCountingResults) { d.base<TournamentPopup>(); }

}
