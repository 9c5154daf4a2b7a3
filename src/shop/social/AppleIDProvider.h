#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

// The log-in that some devices bring along, as far as offers ask. Whoever brings it sets these.
class AppleIDProvider {
public:
    static inline bool isSupportedPlatform = false, isLogin = false;
    static inline Event<bool> onLogin; // whether it went well
};

}
