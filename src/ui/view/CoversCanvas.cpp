/*
 * Scales its widget evenly by the larger ratio of root canvas to picture, on creation and again on
 * late frames.
 */
#include "ui/view/CoversCanvas.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(CoversCanvas) {
    d.base<Scriptlet>();
    d.field("size", &CoversCanvas::size);
}

void CoversCanvas::fit() {
    auto canvas = node()->inParents<Canvas>();
    if (!canvas) return;
    canvas->rootCanvas()->fit(); // before the first drawing
    // A picture of 1000 x 500 on a canvas of 1200 x 800 grows by max(1, 1.2, 1.6) = 1.6. The 1
    // keeps it from shrinking.
    auto whole = canvas->rootCanvas()->node()->get<UiRect>();
    if (whole)
        node()->setLocalScale(Vec3(1, 1, 1) *
                              std::max({1.f, whole->size().x / size.x, whole->size().y / size.y}));
}

}
