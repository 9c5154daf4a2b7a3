/*
 * Shrinks the listed HUD parts all at once and switches each off when done. The time is 0.3
 * seconds however many there are, and 0 for none.
 */
#include "presentation/scenarios/BasePreWinAnimation.h"

#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(BasePreWinAnimation) {
    d.base<Scriptlet>();
    d.field("ingameParts", &BasePreWinAnimation::ingameParts);
}

double BasePreWinAnimation::hideIngameParts() {
    constexpr double seconds = 0.3;
    for (auto& part : ingameParts)
        Tween::scale(part, 0, seconds).ease(Ease::InBack).onComplete([part] { part->setActive(false); });
    return ingameParts.empty() ? 0 : seconds;
}

}
