// The id that tells this installation apart for the game's server. It is kept in a file of its own besides the
// settings, so that it survives when these are wiped.
#pragma once

#include "core/game.h"

namespace game {

class DeviceIDHelper {
public:
    static std::string get();          // made at the first call; who knows it can log in as the player
    static std::string getAnonymous(); // for reports and mails: tells devices apart, and nothing else
    static std::string reset();        // a new one
    static void set(const std::string& newDeviceID);
};

}
