/*
 * Scales the node each frame by the tighter of its two ratios to the parent, at most 1.
 */
#include "ui/view/FitWidth.h"

#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(FitWidth) {
    d.base<Scriptlet>();
    d.field("width", &FitWidth::width);
    d.field("height", &FitWidth::height);
}

void FitWidth::onFrame() {
    auto above = node()->parent() ? node()->parent()->get<UiRect>() : nullptr;
    float scale = above ? std::min(1.f, above->size().x / width) : 1;
    // In a parent of 944 x 600, a width of 1180 gives 0.8 and a height of 1000 lowers that to 0.6.
    if (above && height > 0) scale = std::min(scale, above->size().y / height);
    if (scale != node()->localScale().x) node()->setLocalScale({scale, scale, 1});
}

}
