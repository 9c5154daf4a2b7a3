/*
 * Keeps the idle items of a container in step with quest states. idleItems makes a shared item for
 * each entry of idles; init then tells the container which of them fit now, and
 * onQuestStateChanged which come and go later. idleItems has to be called before init, since the
 * other two work on items_ alone.
 */
#include "lobby/spare/QuestIdleContainerFiller.h"

#include "core/eventbus/GameEvents.h"
#include "dialogue/Events.h"
#include "dialogue/IQuestLog.h"
#include "lobby/characters/DynamicIdleContainer.h"

namespace game {

DESCRIBE_ENUM(QuestState, Unassigned, Active, CanBeDone, Failure, BuildingInProcess, Success, FinalState,
              ReadyToBeAbandoned, Abandoned);

DESCRIBE(QuestIdleContainerFiller::QuestIdleItem) {
    d.base<IdleItem>();
    d.field("questName", &QuestIdleContainerFiller::QuestIdleItem::questName);
    d.field("questState", &QuestIdleContainerFiller::QuestIdleItem::questState);
}
DESCRIBE(QuestIdleContainerFiller) {
    d.base<IdleContainerFiller>();
    d.field("idles", &QuestIdleContainerFiller::idles);
}

std::vector<std::shared_ptr<IdleItem>> QuestIdleContainerFiller::idleItems() {
    // Once made, the items stay, so the container gets the same pointers here and in later
    // updates; entries changed in idles afterwards have no effect.
    if (items_.empty())
        for (QuestIdleItem& item : idles) items_.push_back(std::make_shared<QuestIdleItem>(item));
    return {items_.begin(), items_.end()};
}

void QuestIdleContainerFiller::init(DynamicIdleContainer& container) {
    container_ = &container;
    subscribe<QuestStateChanged>({this, &QuestIdleContainerFiller::onQuestStateChanged});
    auto quests = D::i<IQuestLog>();
    std::vector<std::shared_ptr<IdleItem>> present;
    // Without a quest log no item counts as present.
    for (auto& item : items_)
        if (quests && quests->getQuestState(item->questName) == item->questState) present.push_back(item);
    container.updateIdleContainer(present, {});
}

void QuestIdleContainerFiller::onQuestStateChanged(const QuestStateChanged& event) {
    if (!container_) return;
    std::vector<std::shared_ptr<IdleItem>> come, go;
    for (auto& item : items_) {
        if (item->questName != event.questName) continue;
        // An item for Active comes at a change from Unassigned to Active and goes at one from
        // Active to Success; a change between two other states leaves it alone.
        if (item->questState == event.questState)
            come.push_back(item);
        else if (item->questState == event.prevQuestState)
            go.push_back(item);
    }
    container_->updateIdleContainer(come, go);
}

}
