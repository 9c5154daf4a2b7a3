// Gives each quest its share of its day's progress, in whole per cent by its price (QuestModel::questDelta). Those of a day
// are 100 together; final quests have none, and parts of a quest leave theirs to it.
#pragma once

#include "dialogue/database/QuestModel.h"

namespace game {

class ProgressByStarsSetter {
public:
    using Quests = std::vector<std::shared_ptr<QuestModel>>;

    ProgressByStarsSetter(const Quests& models, int focusGroup);

private:
    static void share(const Quests& ofOneDay);
};

}
