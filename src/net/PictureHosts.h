// From where pictures may come whose addresses others have named: by https from the hosts that the build lists, and from the
// game server, which may also speak plain http if it runs on this machine.
#pragma once

#include "core/game.h"

namespace game {

class PictureHosts {
public:
    static bool allow(const std::string& url);
};

}
