// Writes each announced state of a quest into the player's data: at once, or with all that a conversation changes at its
// end.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "dialogue/QuestState.h"
#include "engine/base/Type.h"

namespace game {

class QuestStateSaver : public std::enable_shared_from_this<QuestStateSaver>, public IStartService {
public:
    void make() override;
    static void describe(Describe<QuestStateSaver>&);

private:
    void saveQuestState(const std::string& questName, QuestState questState) const;
};

}
