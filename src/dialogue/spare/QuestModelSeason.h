// The names of the story's seasons; a quest keeps the place of its own.
#pragma once

#include "core/registry/SingletonAssetlet.h"

namespace game {

class QuestModel;

class QuestModelSeason : public SingletonAssetlet<QuestModelSeason> {
public:
    static constexpr int mainSeason = 0;

    std::vector<std::string> names;

    static bool isMainSeason(const QuestModel& quest);
    int getIndex(const std::string& name) const; // the main one for an unknown name
    static void describe(Describe<QuestModelSeason>&);
};

}
