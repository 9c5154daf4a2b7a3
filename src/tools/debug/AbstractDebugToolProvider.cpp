/*
 * Registers the two provider types with their bases, and the scenes, category and blueprint that
 * data can set on the second.
 */
#include "tools/debug/AbstractDebugToolProvider.h"

namespace game {

DESCRIBE(AbstractDebugToolProvider) { d.base<BaseDebugTool>(); }
DESCRIBE(BaseDebugToolProvider) {
    d.base<AbstractDebugToolProvider>();
    d.field("scenes", &BaseDebugToolProvider::scenes).tag("names", "scene files");
    d.field("category", &BaseDebugToolProvider::category);
    d.field("toolBlueprint", &BaseDebugToolProvider::toolBlueprint);
}

}
