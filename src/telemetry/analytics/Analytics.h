// The kinds of services that collect what happens in the game; at most one tracker reports to each.
#pragma once

#include "core/game.h"

namespace game {

enum class Analytics {
    Google,
    Mixpanel,
    Flurry,
    VexelAnalytics,
    AppsFlyer,
    Adjust,
    GameAnalytics,
    ServerApi,
    ServerApiV2,
    Tune,
    Facebook,
    AppLovin,
    Firebase,
    AppMetrica,
    Kestrune,
    Tenjin,
    FlyAnalytics,
    Pawa
};

}
