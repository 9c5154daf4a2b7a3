#include "tools/debug/time/FPSIndicator.h"

namespace game {

DESCRIBE(FPSIndicator) {
    d.base<BaseDebugTool>();
    d.field("indicatorFPS", &FPSIndicator::indicatorFPS);
}

}
