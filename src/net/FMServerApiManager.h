// The endpoints on the game server of this build. Without one there are none: whoever looks for an endpoint finds null.
#pragma once

#include "net/BaseServerApiManager.h"

namespace game {

class FMServerApiManager : public BaseServerApiManager {
public:
    FMServerApiManager(const std::string& hostUrl, const std::string& deviceId);
};

}
