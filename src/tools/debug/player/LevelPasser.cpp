/*
 * Turns the typed text into a "win" act for the tool hand, without testing here that it is a
 * number.
 */
#include "tools/debug/player/LevelPasser.h"

#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(LevelPasser) {
    d.base<BaseDebugComponent>();
    d.field("lvlInfoInputField", &LevelPasser::lvlInfoInputField);
    d.call("PassLevels", &LevelPasser::passLevels);
}

void LevelPasser::passLevels() {
    if (lvlInfoInputField) ToolHand::doActs("win " + ToolHand::quoted(lvlInfoInputField->text()));
}

}
