// Moves quests on, from their first line until they are over. D::i finds it.
#pragma once

#include "dialogue/database/Quest.h"

namespace game {

class BaseQuestController {
public:
    using Quest = std::shared_ptr<parlivo::Quest>;

    virtual ~BaseQuestController() = default;

    Quest lastAbandonedQuest;

    // Pays for it. False when that can't be done now: nothing has changed then.
    virtual bool makeQuest(const Quest& quest) = 0;
    bool makeQuest(const std::string& title) { return makeQuest(getQuest(title)); }
    virtual bool isAbleToComplete(const Quest& quest) const = 0; // the player has what it costs
    virtual void abandonQuest(const std::string& questName) = 0; // it is over, with all its parts
    virtual Quest getQuest(const std::string& name) const = 0;   // null when there is none
};

}
