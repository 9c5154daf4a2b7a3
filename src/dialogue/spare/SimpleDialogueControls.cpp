/*
 * Describes the window through describeParts, as it adds no fields itself.
 */
#include "dialogue/spare/SimpleDialogueControls.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(SimpleDialogueControls) { describeParts(d); }

}
