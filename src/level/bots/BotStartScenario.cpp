/*
 * Once a level has loaded, casts its controller to the kind that bots need and passes it to the
 * bot on the same node. If the cast fails, it only logs a warning, and the bot is never
 * initialised.
 */
#include "level/bots/BotStartScenario.h"

#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(BotStartScenario) { d.base<BaseInGameStateObserverElement>(); }

void BotStartScenario::loaded() {
    auto session = inGameCycleController.as<FMInGameCycleController>();
    if (!session) return DebugConsole::log("can not find FMInGameCycleController", LogType::Warning);
    node()->get<BotPlayerGridInputController>()->init(session);
    DebugConsole::log("loaded " + session->currentLvl()->title() + " level");
}

}
