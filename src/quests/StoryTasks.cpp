/*
 * Answers where the player is in the story by asking the quest log anew each time, so no progress
 * is stored here. Everything rests on current(), the first quest in story order that isn't over;
 * the other methods test its state or use its name. onCreate() must run first, as it fetches the
 * story that current() reads.
 */
#include "quests/StoryTasks.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/database/QuestLog.h"
#include "lobby/objects/IsoFieldController.h"
#include "quests/model/BaseQuestController.h"

namespace game {

DESCRIBE(StoryTasks) { d.base<Scriptlet>(); }

void StoryTasks::onCreate() {
    story_ = StoryQuests::instance();
    SceneComponentProvider::registerComponent<StoryTasks>(this);
}

const StoryTasks::Quest* StoryTasks::current() const {
    // The states are bits, so one mask can ask for several at once.
    constexpr int isOver = int(QuestState::ReadyToBeAbandoned) | int(QuestState::Abandoned);
    auto& quests = story_->quests;
    auto current = std::ranges::find_if(
        quests, [](auto& quest) { return !QuestLog::isQuestInStateMask(quest.name, isOver); });
    // Points into the story's own list, so it holds only while that list isn't changed.
    return current == quests.end() ? nullptr : &*current;
}

// Paid means neither open nor over: the quest has left the three states before payment but is
// still the current one.
bool StoryTasks::isPaid() const {
    constexpr int isOpen = int(QuestState::Unassigned) | int(QuestState::Active) | int(QuestState::CanBeDone);
    return current() && !QuestLog::isQuestInStateMask(current()->name, isOpen);
}

bool StoryTasks::isOpen() const {
    return current() && QuestLog::getQuestState(current()->name) == QuestState::CanBeDone;
}

bool StoryTasks::canPay() const {
    auto quests = D::i<BaseQuestController>();
    // isOpen() goes first because it also makes sure that current() isn't null.
    return isOpen() && quests->isAbleToComplete(quests->getQuest(current()->name));
}

// Nothing is attempted unless canPay() holds; after that the result is that of makeQuest().
bool StoryTasks::doIt() { return canPay() && D::i<BaseQuestController>()->makeQuest(current()->name); }

Ref<AbstractIsoStaticObject> StoryTasks::thing() const {
    auto field = S::di<IsoFieldController>();
    // Empty outside a scene with the field, and when the story is over.
    if (!field || !current()) return {};
    return field->getIsoFieldObjectByName(current()->thing).as<AbstractIsoStaticObject>();
}

}
