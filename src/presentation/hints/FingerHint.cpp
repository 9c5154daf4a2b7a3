/*
 * Makes a hand act out taps and drags without end, as coroutines that start tweens and then wait
 * out their time. Both gestures begin with put, which clears away what an earlier one left. Tweens
 * and waits run side by side, so their times have to be kept in step by hand.
 */
#include "presentation/hints/FingerHint.h"

#include "engine/draw/Camera.h"
#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(FingerHint) {
    d.base<HintPointer>();
    d.field("hand", &FingerHint::hand);
    d.field("delayAfterShow", &FingerHint::delayAfterShow);
    d.field("delayAfterClick", &FingerHint::delayAfterClick);
    d.field("moveTime", &FingerHint::moveTime);
    d.field("delayAfterMove", &FingerHint::delayAfterMove);
}

void FingerHint::put(Vec3 place) {
    // Tweens of an earlier gesture or round may still run, and would pull at the place and the
    // alpha that are set below.
    Tween::cancelAll(node());
    move("idle");
    node()->setPosition({place.x, place.y, node()->position().z});
    auto camera = Camera::main();
    bool isRight = camera && camera->worldToViewport(place).x > 0.5f;
    hand->node()->setLocalScale({isRight ? -1.f : 1.f, 1, 1}); // it comes from the middle
    Tween::alpha(node(), 1, 0.15).from(0);
}

// `places` must not be empty: front() and the modulo both need one.
Steplet FingerHint::runClicksAnim(std::vector<Vec3> places) {
    put(places.front());
    co_yield Seconds{delayAfterShow};
    for (size_t next = 0;; next = (next + 1) % places.size()) {
        if (places.size() > 1) {
            Tween::moveXY(node(), places[next].xy(), moveTime).ease(Ease::InOutCubic);
            co_yield Seconds{moveTime};
        }
        for (int tap = 0; tap < taps; ++tap) {
            move("press");
            co_yield Seconds{0.2};
            move("idle");
            co_yield Seconds{0.14};
        }
        co_yield Seconds{delayAfterClick};
    }
}

Steplet FingerHint::runDragAnim(Vec3 from, Vec3 to) {
    for (;;) {
        put(from);
        co_yield Seconds{delayAfterShow};
        move("press");
        // With the defaults the hand lands after 0.1 + 0.6 = 0.7 s. The wait below is 0.9 s, so it
        // rests for 0.2 s before it lets go.
        Tween::moveXY(node(), to.xy(), moveTime).delay(0.1).ease(Ease::InOutCubic);
        co_yield Seconds{moveTime + delayAfterMove};
        move("idle");
        Tween::alpha(node(), 0, 0.15);
        co_yield Seconds{delayAfterClick};
    }
}

}
