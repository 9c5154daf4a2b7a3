// What the night sky tells; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

struct DarkModeActivated { // the player goes there, or comes back
    static constexpr const char* eventName = "isDarkModeActivate";
    std::string name = "darkMode";
    bool isActivate = false;
    static void describe(Describe<DarkModeActivated>&);
};

struct DarkModeStats { // a won level was turned into light
    static constexpr const char* eventName = "DarkModeStats";
    std::string name = "darkMode";
    int constellationQuantity = 0; // that are complete
    int lvlQuantity = 0;           // the number of the next level
    static void describe(Describe<DarkModeStats>&);
};

}
