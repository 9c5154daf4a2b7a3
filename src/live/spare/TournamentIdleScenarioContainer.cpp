#include "live/spare/TournamentIdleScenarioContainer.h"

namespace game {

DESCRIBE(TournamentIdleScenarioContainer) {
    d.base<Scriptlet>();
    d.field("scenarios", &TournamentIdleScenarioContainer::scenarios);
}

}
