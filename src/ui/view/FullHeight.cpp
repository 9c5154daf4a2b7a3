#include "ui/view/FullHeight.h"

#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(FullHeight) { d.base<Scriptlet>(); }

void FullHeight::fit() {
    auto around = node()->parent() ? node()->parent()->get<UiRect>() : nullptr;
    float own = node()->get<UiRect>()->size().y;
    if (around && around->size().y > 0) node()->setLocalScale(Vec3(1, 1, 1) * (around->size().y / own));
}

}
