// Begins a quest when its event comes, once those before it are over.
#pragma once

#include "dialogue/database/NotScriptletTrigger.h"
#include "dialogue/database/QuestModel.h"

namespace game {

class NotScriptletQuestTrigger : public NotScriptletTrigger {
public:
    explicit NotScriptletQuestTrigger(std::shared_ptr<QuestModel> quest);

    bool setQuestState = true;
    QuestState questState = QuestState::Active;

    void tryStart() override;
    void fire() override;

private:
    bool canStart() const;

    std::shared_ptr<QuestModel> quest_;
};

}
