/*
 * Describes the container's scenarios, so that they can be set.
 */
#include "live/tournaments/lobby/TournamentIdleScenarioContainer.h"

namespace game {

DESCRIBE(TournamentIdleScenarioContainer) {
    d.base<Scriptlet>();
    d.field("scenarios", &TournamentIdleScenarioContainer::scenarios);
}

}
