/*
 * Registers the idle item of the bar with its base class's fields alone.
 */
#include "live/events/bar/JuiceBarIdleScenario.h"

namespace game {

DESCRIBE(JuiceBarIdleScenario) { d.base<IdleScenarioItem>(); }

}
