/*
 * Registers its parts through the panel's describeParts and adds none.
 */
#include "dialogue/ui/screen/DialogueControls.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(DialogueControls) { describeParts(d); }

}
