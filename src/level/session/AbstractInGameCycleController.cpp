#include "level/session/AbstractInGameCycleController.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(AbstractInGameCycleController) { d.base<Scriptlet>(); }

}
