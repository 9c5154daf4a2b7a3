/*
 * A slider drawn at each GUI call sets the speed factor only when its own value, clamped to 1 to
 * 10, differs.
 */
#include "tools/debug/time/TimeScaleView.h"

#include "engine/ui/Gui.h"
#include "tools/debug/time/GameSpeed.h"

namespace game {

DESCRIBE(TimeScaleView) { d.base<Scriptlet>(); }

void TimeScaleView::onGui() {
    constexpr float slowest = 1, fastest = 10;
    float speed = Gui::slider({10, 10, 200, 20}, GameSpeed::factor(), slowest, fastest);
    speed = std::clamp(speed, slowest, fastest);
    if (speed != GameSpeed::factor()) GameSpeed::set(speed);
}

}
