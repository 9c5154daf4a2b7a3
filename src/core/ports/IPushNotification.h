// One reminder: what the device tells the player while the game is closed.
#pragma once

#include "core/game.h"
#include "engine/base/Colour.h"

namespace game {

class IPushNotification {
public:
    virtual ~IPushNotification() = default;
    virtual std::string title() const = 0; // as the player reads it
    virtual std::string message() const = 0;

    int id = 0;                    // on the device; 0: it gets one
    std::string name;              // no other one has it
    int64_t delay = 0;             // seconds from its sending
    std::optional<int64_t> latest; // likewise: later it isn't true any more
    bool periodic = false;
    int64_t timeOut = 0; // seconds from one to the next
    Colour color{1, 128 / 255.f, 0, 1};
    bool sound = true, vibrate = true, lights = true;
    std::string icon;
};

}
