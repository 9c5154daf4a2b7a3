/*
 * Holds the one throw that the refusing overrides share.
 */
#include "ui/spare/SoundAction.h"

#include "engine/base/Error.h"

namespace game {

DESCRIBE(SoundAction) { d.base<AbstractSound>(); }

void SoundAction::refuse() { throw Error("an action has no volume, and can't be paused"); }

}
