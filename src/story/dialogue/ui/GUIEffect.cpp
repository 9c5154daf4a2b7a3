/*
 * Describes the effect as a Scriptlet without fields of its own.
 */
#include "story/dialogue/ui/GUIEffect.h"

namespace game {

DESCRIBE(GUIEffect) { d.base<Scriptlet>(); }

}
