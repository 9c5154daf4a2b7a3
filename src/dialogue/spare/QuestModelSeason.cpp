/*
 * Finds a season's index by its name and tells whether a quest belongs to the main one. The index
 * is the place in the list, so reordering the names gives quests with a stored index another
 * season.
 */
#include "dialogue/spare/QuestModelSeason.h"

#include "dialogue/database/QuestModel.h"

namespace game {

DESCRIBE(QuestModelSeason) {
    d.base<Assetlet>();
    d.field("names", &QuestModelSeason::names);
}

bool QuestModelSeason::isMainSeason(const QuestModel& quest) { return quest.seasonId <= mainSeason; }

int QuestModelSeason::getIndex(const std::string& name) const {
    auto found = std::ranges::find(names, name);
    return found == names.end() ? mainSeason : int(found - names.begin());
}

}
