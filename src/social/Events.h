// What friends and letters tell; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/eventbus/GameEvents.h"

namespace game {

struct NetworkLoginTried { // or a log-out, by a button
    static constexpr const char* eventName = "INITME";
    std::string type = "DesignEvent", category = {}, subCategory = {}, result = {};
    static NetworkLoginTried at(std::string networkTag, std::string result); // in the present scene
    static void describe(Describe<NetworkLoginTried>&);
};

}
