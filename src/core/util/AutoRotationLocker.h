// Keeps the screen from turning while something else is in front, such as the log-in of a social network.
#pragma once

#include "core/game.h"
#include "engine/device/Screen.h"

namespace game {

class AutoRotationLocker {
public:
    static void lock() {
        if (before_.empty()) before_ = Screen::allowed();
        Screen::allow({Screen::orientation()});
    }
    static void release() {
        if (!before_.empty()) Screen::allow(std::exchange(before_, {}));
    }

private:
    static inline std::set<Orientation> before_; // what was allowed then
};

}
