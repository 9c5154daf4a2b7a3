#include "tools/debug/game/CompositionHelper.h"

#include "engine/device/Screen.h"
#include "engine/ui/Gui.h"

namespace game {

DESCRIBE(CompositionHelper) {
    d.base<BaseDebugComponent>();
    d.field("draw", &CompositionHelper::draw);
    d.field("color", &CompositionHelper::color);
    d.field("width", &CompositionHelper::width);
    d.call("SwitchDraw", &CompositionHelper::switchDraw);
}

void CompositionHelper::onGui() {
    if (!draw) return;
    Colour before = std::exchange(Gui::colour, color);
    int right = int(Screen::size().x), bottom = int(Screen::size().y);
    for (int part : {1, 2}) {
        float x = float(right / 3 * part), y = float(bottom / 3 * part);
        Gui::line({x, float(bottom)}, {x, 0}, float(width));
        Gui::line({float(right), y}, {0, y}, float(width));
    }
    Gui::colour = before;
}

}
