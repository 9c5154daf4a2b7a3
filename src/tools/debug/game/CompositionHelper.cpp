/*
 * Draws two upright and two level lines across the screen while draw is on. switchDraw() logs its
 * command and flips the flag, which onGui() reads on each call.
 */
#include "tools/debug/game/CompositionHelper.h"

#include "engine/device/Screen.h"
#include "tools/debug/ToolHand.h"
#include "tools/editor/Drawing.h"

namespace game {

DESCRIBE(CompositionHelper) {
    d.base<BaseDebugComponent>();
    d.field("draw", &CompositionHelper::draw);
    d.field("color", &CompositionHelper::color);
    d.field("width", &CompositionHelper::width);
    d.call("SwitchDraw", &CompositionHelper::switchDraw);
}

void CompositionHelper::switchDraw() {
    ToolHand::tell(*this, "SwitchDraw");
    draw = !draw;
}

void CompositionHelper::onGui() {
    if (!draw) return;
    int right = int(Screen::size().x), bottom = int(Screen::size().y);
    for (int part : {1, 2}) {
        // The whole-number division comes first: a width of 1000 gives 333 and 666.
        float x = float(right / 3 * part), y = float(bottom / 3 * part);
        editor::Drawing::drawLine({x, float(bottom)}, {x, 0}, color, float(width));
        editor::Drawing::drawLine({float(right), y}, {0, y}, color, float(width));
    }
}

}
