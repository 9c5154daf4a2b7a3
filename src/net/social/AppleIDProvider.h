// The log-in that some devices bring along; where there is none, nothing happens. Whoever brings it sets these.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/device/Prefs.h"

namespace game {

class AppleIDProvider {
public:
    static constexpr const char* appleIdKey = "apple_id";

    static inline bool isSupportedPlatform = false, isLogin = false;
    static inline Event<bool> onLogin;     // whether it went well
    static inline Action<> login, relogin; // `relogin` asks nothing of the player

    static std::string appleId() { return Prefs::getText(appleIdKey); } // empty: never logged in
};

}
