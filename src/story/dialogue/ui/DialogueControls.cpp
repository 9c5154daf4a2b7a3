/*
 * Describes the fields that the panel base brings, and adds none.
 */
#include "story/dialogue/ui/DialogueControls.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(DialogueControls) { describeParts(d); }

}
