// What quests and rewards tell; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

struct AwardTaken {
    static constexpr const char* eventName = "NewAward.GetAward";
    std::string awardProductName;
    static void describe(Describe<AwardTaken>&);
};

}
