#include "presentation/hints/FingerHint.h"

#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(FingerHint) {
    d.base<HintPointer>();
    d.field("delayAfterShow", &FingerHint::delayAfterShow);
    d.field("delayAfterClick", &FingerHint::delayAfterClick);
    d.field("moveTime", &FingerHint::moveTime);
    d.field("delayAfterMove", &FingerHint::delayAfterMove);
}

void FingerHint::put(Vec3 place) {
    Tween::cancelAll(node());
    node()->setPosition({place.x, place.y, node()->position().z});
    Tween::alpha(node(), 1, 0.15).from(0);
}

void FingerHint::tap() { Tween::scale(node(), 0.84f, 0.13).from(1).ease(Ease::InOutSine).pingPong(1); }

Steplet FingerHint::runClicksAnim(std::vector<Vec3> places) {
    put(places.front());
    co_yield Seconds{delayAfterShow};
    for (size_t next = 0;; next = (next + 1) % places.size()) {
        if (places.size() > 1) {
            Tween::moveXY(node(), places[next].xy(), moveTime).ease(Ease::InOutCubic);
            co_yield Seconds{moveTime};
        }
        tap();
        co_yield Seconds{delayAfterClick + 0.26};
    }
}

Steplet FingerHint::runDragAnim(Vec3 from, Vec3 to) {
    for (;;) {
        put(from);
        co_yield Seconds{delayAfterShow};
        Tween::scale(node(), 0.88f, 0.1);
        Tween::moveXY(node(), to.xy(), moveTime).delay(0.1).ease(Ease::InOutCubic);
        co_yield Seconds{moveTime + delayAfterMove};
        Tween::scale(node(), 1, 0.1);
        Tween::alpha(node(), 0, 0.15);
        co_yield Seconds{delayAfterClick};
    }
}

}
