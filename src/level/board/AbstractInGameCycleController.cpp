#include "level/board/AbstractInGameCycleController.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_ENUM(InGameState, notInited, inited, loaded, started, resumed, paused, finished);
DESCRIBE_ENUM(GameResult, unknown, preWin, win, preLoss, loss);
DESCRIBE(AbstractInGameCycleController) { d.base<Scriptlet>(); }

}
