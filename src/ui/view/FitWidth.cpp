#include "ui/view/FitWidth.h"

#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(FitWidth) {
    d.base<Scriptlet>();
    d.field("width", &FitWidth::width);
}

void FitWidth::onFrame() {
    auto above = node()->parent() ? node()->parent()->get<UiRect>() : nullptr;
    float scale = above ? std::min(1.f, above->size().x / width) : 1;
    if (scale != node()->localScale().x) node()->setLocalScale({scale, scale, 1});
}

}
