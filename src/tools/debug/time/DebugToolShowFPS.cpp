#include "tools/debug/time/DebugToolShowFPS.h"

namespace game {

DESCRIBE(DebugToolShowFPS) {
    d.base<BaseDebugComponent>();
    d.field("fpsText", &DebugToolShowFPS::fpsText);
}

}
