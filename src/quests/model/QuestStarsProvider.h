// What quests cost: by the game's parameter "questStars", or else in the player's focus group, or else their base price.
#pragma once

#include "core/ports/IStartService.h"
#include "dialogue/database/QuestModel.h"
#include "engine/base/Type.h"

namespace game {

class QuestStarsProvider : public std::enable_shared_from_this<QuestStarsProvider>,
                           public IQuestStarsProvider,
                           public IStartService {
public:
    static constexpr const char* questStarsKey = "questStars"; // {"pier_plank": 2}

    int requiredStars(const QuestModel& quest) const override;

    void make() override;
    static void describe(Describe<QuestStarsProvider>&);

private:
    mutable std::set<std::string> unreadable_; // quests whose parameter was logged
};

}
