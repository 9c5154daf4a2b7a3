// The stars that it takes to come through a quest: its own, those of its parts, and of all that leads to it.
#pragma once

#include "dialogue/database/QuestModel.h"

namespace game {

class QuestRequiredProgressCounter {
public:
    static int getTotalRequiredStars(const QuestModel& quest);
    static int getRequired(const QuestModel& quest); // without what leads to it
};

}
