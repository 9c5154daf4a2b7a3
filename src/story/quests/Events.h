// What quests and rewards tell; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

struct AwardTaken {
    static constexpr const char* eventName = "NewAward.GetAward";
    std::string awardProductName;
    int64_t popupOpenID = 0; // when the popup that gave it was opened, in Unix time
    static void describe(Describe<AwardTaken>&);
};

}
