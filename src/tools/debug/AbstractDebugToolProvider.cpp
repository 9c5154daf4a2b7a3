#include "tools/debug/AbstractDebugToolProvider.h"

namespace game {

DESCRIBE(AbstractDebugToolProvider) { d.base<BaseDebugTool>(); }
DESCRIBE(BaseDebugToolProvider) {
    d.base<AbstractDebugToolProvider>();
    d.field("scenes", &BaseDebugToolProvider::scenes);
    d.field("category", &BaseDebugToolProvider::category);
    d.field("toolBlueprint", &BaseDebugToolProvider::toolBlueprint);
}

}
