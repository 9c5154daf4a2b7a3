// What the publisher's kit tells its service for mobile analytics of levels, each at once.
#pragma once

#include "core/game.h"
#include "engine/device/sdk/AnalyticsSdk.h"

namespace game {

class AppMetricaEvents {
public:
    static constexpr const char* service = "AppMetrica";
    using Data = AnalyticsSdk::Parameters; // more about the level

    static void notifyLevelStart(int level, const Data& data = {});
    static void notifyLevelCompleted(int level, bool completed, const Data& data = {});
};

}
