/*
 * Registers two popup parts that add no fields or calls to their bases.
 */
#include "ui/spare/CompositePopupPart.h"

namespace game {

DESCRIBE(CompositePopupPart) { d.base<Scriptlet>(); }
DESCRIBE(NoInitCompositePopupPart) { d.base<CompositePopupPart>(); }

}
