/*
 * Keeps the idles of a container in step with the quests. The container's filler first makes
 * shared copies in idleItems, then init offers those whose quest is already in the wanted state,
 * and onNext exchanges them as state events arrive. Both work on the copies, so idleItems has to
 * run before init, or there is nothing to offer.
 */
#include "lobby/flow/characters/QuestIdleContainerFiller.h"

#include "core/eventbus/GameEventManager.h"
#include "core/eventbus/GameEventNames.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "lobby/flow/characters/DynamicIdleContainer.h"
#include "story/dialogue/IQuestLog.h"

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

// Copies are made while items_ is empty; later calls hand out the same pointers, so what onNext
// takes away is the very object that was given before.
std::vector<std::shared_ptr<IdleItem>> QuestIdleContainerFiller::idleItems() {
    if (items_.empty())
        for (QuestIdleItem& item : idles) items_.push_back(std::make_shared<QuestIdleItem>(item));
    return {items_.begin(), items_.end()};
}

// Events report changes only, so the states reached earlier are read from the quest log here.
// Without a log the container starts with none of these items.
void QuestIdleContainerFiller::init(DynamicIdleContainer& container) {
    container_ = &container;
    D::i<GameEventManager>()->subscribe(this, CommonEventsAndConstants::EventTypes::questStateEvent);
    auto quests = D::i<IQuestLog>();
    std::vector<std::shared_ptr<IdleItem>> present;
    for (auto& item : items_)
        if (quests && quests->getQuestState(item->questName) == item->questState) present.push_back(item);
    container.updateIdleContainer(present, {});
}

void QuestIdleContainerFiller::onNext(const std::string&, const std::shared_ptr<GameEventsArgs>& args) {
    using Args = CommonEventsAndConstants::Args;
    auto complain = [](const char* name) {
        DebugConsole::log(Text::format("QuestStateEvent doesnt have arg: {0}", name), LogType::Error);
    };
    auto stateOf = [&](const char* name) -> std::optional<QuestState> {
        if (args && args->getArg(name).is<QuestState>()) return args->getArg(name).as<QuestState>();
        complain(name);
        return {};
    };
    if (!args || !args->getArg(Args::questName).is<std::string>()) return complain(Args::questName);
    auto quest = args->getArg(Args::questName).as<std::string>();
    // Both are read before the check, so that each missing state gets its own line in the log.
    auto now = stateOf(Args::questState), before = stateOf(Args::prevQuestState);
    if (!now || !before || !container_) return;

    std::vector<std::shared_ptr<IdleItem>> come, go;
    for (auto& item : items_) {
        if (item->questName != quest) continue;
        // When a quest goes from Active to Success, its Success items come and its Active items
        // go. If both states are equal, the first branch wins and the item stays.
        if (item->questState == *now)
            come.push_back(item);
        else if (item->questState == *before)
            go.push_back(item);
    }
    container_->updateIdleContainer(come, go);
}

}
