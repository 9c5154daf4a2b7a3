#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

DESCRIBE(AbstractScenarioItem) { d.base<Scriptlet>().implements<IScenarioItem>(); }

}
