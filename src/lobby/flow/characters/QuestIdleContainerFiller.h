// Each of its things to do is there while a quest is in a certain state.
#pragma once

#include "core/eventbus/IGameEventObserver.h"
#include "lobby/flow/characters/IdleContainerFiller.h"
#include "story/dialogue/QuestState.h"

namespace game {

class QuestIdleContainerFiller : public IdleContainerFiller, public virtual IGameEventObserver {
public:
    struct QuestIdleItem : IdleItem {
        std::string questName;
        QuestState questState = QuestState::Active;
        static void describe(Describe<QuestIdleItem>&);
    };
    // The described source of items_. It is copied once, so later changes here don't reach the
    // container.
    std::vector<QuestIdleItem> idles;

    std::vector<std::shared_ptr<IdleItem>> idleItems() override;
    void init(DynamicIdleContainer& container) override;
    void onNext(const std::string& eventId, const std::shared_ptr<GameEventsArgs>& args) override;
    static void describe(Describe<QuestIdleContainerFiller>&);

private:
    // The copies shared with the container; empty until idleItems is called with something in
    // idles.
    std::vector<std::shared_ptr<QuestIdleItem>> items_;
    // Set by init; without it onNext changes nothing.
    Ref<DynamicIdleContainer> container_;
};

}
