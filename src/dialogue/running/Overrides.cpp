/*
 * Makes the fields of both overrides known by name; the types only carry data.
 */
#include "dialogue/running/Overrides.h"

namespace game {

DESCRIBE(OverrideDialogueUI) {
    d.base<Scriptlet>();
    d.field("ui", &OverrideDialogueUI::ui);
}
DESCRIBE(OverrideDisplaySettings) {
    d.base<Scriptlet>();
    d.field("displaySettings", &OverrideDisplaySettings::displaySettings);
}

}
