/*
 * Describes the common base of resource views, which adds no fields to those of Scriptlet.
 */
#include "ui/widgets/AbstractResourceView.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(AbstractResourceView) { d.base<Scriptlet>(); }

}
