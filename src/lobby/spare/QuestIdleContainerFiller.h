// Each of its things to do is there while a quest is in a certain state.
#pragma once

#include "dialogue/QuestState.h"
#include "lobby/characters/IdleContainerFiller.h"

namespace game {

struct QuestStateChanged;

class QuestIdleContainerFiller : public IdleContainerFiller {
public:
    struct QuestIdleItem : IdleItem {
        std::string questName;
        QuestState questState = QuestState::Active;
        static void describe(Describe<QuestIdleItem>&);
    };
    std::vector<QuestIdleItem> idles;

    std::vector<std::shared_ptr<IdleItem>> idleItems() override;
    void init(DynamicIdleContainer& container) override;
    static void describe(Describe<QuestIdleContainerFiller>&);

private:
    void onQuestStateChanged(const QuestStateChanged& event);

    std::vector<std::shared_ptr<QuestIdleItem>> items_;
    Ref<DynamicIdleContainer> container_;
};

}
