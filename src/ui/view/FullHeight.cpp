/*
 * Scales the widget by the parent's height over `shown`, up as well as down, on creation and on
 * late frames.
 */
#include "ui/view/FullHeight.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(FullHeight) {
    d.base<Scriptlet>();
    d.field("shown", &FullHeight::shown);
}

void FullHeight::fit() {
    if (auto canvas = node()->inParents<Canvas>()) canvas->rootCanvas()->fit(); // before the first drawing
    auto around = node()->parent() ? node()->parent()->get<UiRect>() : nullptr;
    // A parent 900 high with 600 shown gives 1.5. One that has no height yet leaves the scale
    // alone.
    if (around && around->size().y > 0) node()->setLocalScale(Vec3(1, 1, 1) * (around->size().y / shown));
}

}
