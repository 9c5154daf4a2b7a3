// What the player's resources tell; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "data/entities/Resources.h"
#include "engine/base/Type.h"

namespace game {

struct GoldChanged {
    static constexpr const char* eventName = "InAppCurrencyValueChanged";
    std::string resourceName = Resources::goldResourceName;
    int delta = 0;
    static void describe(Describe<GoldChanged>&);
};

}
