/*
 * Describes the abstract action as a Scriptlet without fields of its own.
 */
#include "core/spare/AbstractAsyncAction.h"

namespace game {

DESCRIBE(AbstractAsyncAction) { d.base<Scriptlet>(); }

}
