/*
 * Turns a held key into repeated presses: one at once, the next after 0.4 seconds, then one each
 * 0.035 at the fastest, for the latest key alone.
 */
#include "engine/ui/HeldKey.h"

#include "engine/device/Input.h"
#include "engine/scene/Time.h"

namespace engine {

bool HeldKey::isPressed(Key key) {
    constexpr double patience = 0.4, pace = 0.035; // seconds
    double now = Time::unscaled();
    if (Input::keyWentDown(key)) {
        held_ = key;
        nextRepeat_ = now + patience;
        return true;
    }
    if (held_ != key || !Input::key(key) || now < nextRepeat_) return false;
    nextRepeat_ = now + pace;
    return true;
}

}
