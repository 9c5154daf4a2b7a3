// What the player's resources tell; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

struct GoldChanged {
    static constexpr const char* eventName = "InAppCurrencyValueChanged";
    std::string resourceName = "gold";
    int delta = 0;
    static void describe(Describe<GoldChanged>&);
};

}
