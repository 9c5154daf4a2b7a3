// The rewards of quests and of days: each is given once, by a popup that shows it.
#pragma once

#include "dialogue/database/Location.h"
#include "dialogue/database/Quest.h"
#include "engine/base/Steplet.h"

namespace game {

class QuestRewardUtility {
public:
    static constexpr const char* popup = "NewAwardPopup";

    static bool isRewardReceived(const parlivo::Quest& quest); // also when there is none
    static bool isRewardReceived(const parlivo::Location& day);

    static std::string titleFor(const parlivo::Location& day); // of the popup

    // Ends when the popup is closed. Whoever holds the saves lets what the player gets, and that it was given, be written
    // together with the rest. When the popup doesn't come, nothing is given, and the reward waits.
    static Steplet giveReward(const parlivo::Quest& quest);
    static Steplet giveReward(const parlivo::Location& day);
};

}
