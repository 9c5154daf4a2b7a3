/*
 * Registers the base of the effects, which adds no fields.
 */
#include "dialogue/spare/GUIEffect.h"

namespace game {

DESCRIBE(GUIEffect) { d.base<Scriptlet>(); }

}
