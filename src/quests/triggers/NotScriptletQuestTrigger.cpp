/*
 * Takes the event and the condition it waits for from the quest model, and moves the quest out of
 * Unassigned when both are met. The state in QuestLog serves as the memory: once it has changed,
 * canStart refuses.
 */
#include "quests/triggers/NotScriptletQuestTrigger.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "dialogue/database/Quest.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/Transition.h"
#include "engine/base/Describe.h"
#include "quests/model/QuestFocusGroup.h"

namespace game {

NotScriptletQuestTrigger::NotScriptletQuestTrigger(std::shared_ptr<QuestModel> quest)
    : quest_(std::move(quest)) {
    JSONClass event;
    event[RequiredEventDataNode::eventTypeName] = quest_->eventName;
    event[RequiredEventDataNode::eventArgsName] = JSONNode::parse(quest_->eventArgs);
    trackingEvent.eventType = RequiredEventDataNode::none;
    trackingEvent.fromJson(event);
    condition = quest_->questCondition;
}

bool NotScriptletQuestTrigger::canStart() const {
    if (!quest_->databaseRecord || QuestLog::getQuestState(quest_->name()) != QuestState::Unassigned)
        return false;
    int group = QuestFocusGroup::id();
    if (!quest_->hasFocusGroup(group)) return false;
    // A part of a larger quest can begin only while its parent is in the state CanBeDone.
    if (!quest_->parentQuestName.empty() &&
        QuestLog::getQuestState(quest_->parentQuestName) != QuestState::CanBeDone)
        return false;
    // Zero or less means no limit. With 5 required, level 4 is refused and level 5 passes.
    int required = quest_->databaseRecord->requiredLevel;
    if (int level = Player::level(); required > 0 && level < required) {
        DebugConsole::log("NotScriptletQuestTrigger:  no required level, current " + std::to_string(level) +
                          " required " + std::to_string(required));
        return false;
    }
    // No predecessors means nothing to wait for. At the same location canStartNextQuest decides; a
    // quest from another location must be Abandoned. One outside the focus group does not hold
    // this one back, but one that no longer exists does.
    return std::ranges::all_of(quest_->parentTransitions, [&](auto& transition) {
        auto before = transition->sourceQuest.lock();
        if (!before) return false;
        bool isOver = before->location == quest_->location ? before->canStartNextQuest()
                                                           : QuestLog::getQuestState(before->name()) ==
                                                                 QuestState::Abandoned; // with its reward
        return isOver || !before->hasFocusGroup(group);
    });
}

void NotScriptletQuestTrigger::tryStart() {
    // The flag stops a second entry, should the condition or fire raise an event that leads back
    // here before the first call is done.
    if (!canStart() || tryingToStart_) return;
    tryingToStart_ = true;
    Lock trying(Action<>([this] { tryingToStart_ = false; }));
    if (condition.isTrue()) fire();
}

void NotScriptletQuestTrigger::fire() {
    NotScriptletTrigger::fire();
    if (setQuestState) QuestLog::setQuestState(quest_->name(), questState);
}

}
