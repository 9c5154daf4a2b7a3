/*
 * Shows one dot more after each delay, in real time: three dots go 0, 1, 2, 3 and back to 0.
 */
#include "app/scenes/LoaderDotsAnimation.h"

namespace game {

DESCRIBE(LoaderDotsAnimation) {
    d.base<Scriptlet>();
    d.field("dots", &LoaderDotsAnimation::dots);
    d.field("delay", &LoaderDotsAnimation::delay);
}

Steplet LoaderDotsAnimation::play() {
    // The + 1 also keeps the divisor above zero when there are no dots.
    for (size_t shown = 0;; shown = (shown + 1) % (dots.size() + 1)) {
        for (size_t i = 0; i < dots.size(); ++i) dots[i]->setActive(i < shown);
        co_yield RealSeconds{delay};
    }
}

}
