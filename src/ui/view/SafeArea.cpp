/*
 * Turns the screen's safe area into offsets of its own rectangle, at creation and again whenever
 * the screen is resized.
 */
#include "ui/view/SafeArea.h"

#include "engine/device/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(SafeArea) {
    d.base<Scriptlet>();
    d.field("conformX", &SafeArea::conformX);
    d.field("conformY", &SafeArea::conformY);
}

void SafeArea::onCreate() {
    listen(Screen::resized, {this, &SafeArea::fit});
    fit();
}

void SafeArea::fit() {
    Vec2 window = Screen::size();
    Rect safe = Screen::safeArea();
    if (!conformX) safe.x = 0, safe.width = window.x;
    if (!conformY) safe.y = 0, safe.height = window.y;
    Vec2 design = node()->inParents<Canvas>()->referenceSize;
    // Offsets count in canvas units. A 2400 x 1080 window on a 1200 x 540 design gives 2, so 100
    // pixels kept free become 50.
    float pixels = std::min(window.x / design.x, window.y / design.y);
    auto own = node()->get<UiRect>();
    own->setOffsetMin(safe.min() / pixels);
    own->setOffsetMax((safe.max() - window) / pixels);
}

}
