// What friends and letters tell; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/eventbus/GameEvents.h"

namespace game {

struct NetworkLoginTried { // to a social network, by a button
    static constexpr const char* eventName = "INITME";
    std::string type = "DesignEvent", category = {}, subCategory = {}, result = {};
    static void describe(Describe<NetworkLoginTried>&);
};

}
