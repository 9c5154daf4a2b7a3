/*
 * Three subscriptions made in make() write the outcome of a level into one script variable.
 * Leaving a level counts as lost, and each later event overwrites the value.
 */
#include "dialogue/LastLevel.h"

#include "core/eventbus/GameEvents.h"
#include "dialogue/DialogueLua.h"
#include "level/Events.h"

namespace game {

DESCRIBE(LastLevel) { d.implements<IStartService>().creates<IStartService>(); }

void LastLevel::make() {
    subscribe<LevelWon>([](const LevelWon&) { DialogueLua::setVariable(variable, won); });
    subscribe<LevelLost>([](const LevelLost&) { DialogueLua::setVariable(variable, lost); });
    subscribe<LevelLeft>([](const LevelLeft&) { DialogueLua::setVariable(variable, lost); });
}

}
