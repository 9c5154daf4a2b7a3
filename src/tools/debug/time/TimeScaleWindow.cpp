/*
 * Writes the current time scale into a label each frame, if there is one, and switches its node on
 * or off at each tool action.
 */
#include "tools/debug/time/TimeScaleWindow.h"

#include "engine/base/Text.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(TimeScaleWindow) {
    d.base<BaseDebugTool>();
    d.field("time", &TimeScaleWindow::time);
}

void TimeScaleWindow::toolAction() {
    BaseDebugTool::toolAction();
    node()->setActive(!node()->isActive());
}

void TimeScaleWindow::onFrame() {
    if (time) time->text = Text::format("TimeScale: X{0}", Time::scale());
}

}
