/*
 * Works out the place in the story from the states of the quests instead of storing it: the first
 * quest that isn't Abandoned is the current one, and its neighbours are the next and the last
 * done. Paying goes through BaseQuestController. When a quest becomes ReadyToBeAbandoned, finish()
 * abandons it, which lets the list move on. onCreate must run before any question is asked, since
 * it sets story_.
 */
#include "story/quests/StoryTasks.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/ports/ILobbyStory.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "lobby/world/select/SelectUIChangeTutorial.h"
#include "story/dialogue/Events.h"
#include "story/dialogue/database/QuestLog.h"
#include "story/quests/model/BaseQuestController.h"

namespace game {

DESCRIBE(StoryTasks) { d.base<Scriptlet>(); }

void StoryTasks::onCreate() {
    story_ = StoryQuests::instance();
    SceneComponentProvider::registerComponent<StoryTasks>(this);
    subscribe<QuestStateChanged>({this, &StoryTasks::onQuestStateChanged});
}

int StoryTasks::indexOfCurrent() const {
    auto& quests = story_->quests;
    // When all are Abandoned this gives the size of the list, which current() and after() turn
    // into null while before() still finds the last quest. With three quests and only the first
    // Abandoned, the index is 1: before is 0 and after is 2.
    auto current = std::ranges::find_if(
        quests, [](auto& quest) { return QuestLog::getQuestState(quest.name) != QuestState::Abandoned; });
    return int(current - quests.begin());
}

const StoryTasks::Quest* StoryTasks::current() const {
    size_t index = size_t(indexOfCurrent());
    return index < story_->quests.size() ? &story_->quests[index] : nullptr;
}

const StoryTasks::Quest* StoryTasks::after() const {
    size_t index = size_t(indexOfCurrent()) + 1;
    return index < story_->quests.size() ? &story_->quests[index] : nullptr;
}

const StoryTasks::Quest* StoryTasks::before() const {
    int index = indexOfCurrent();
    return index > 0 ? &story_->quests[size_t(index) - 1] : nullptr;
}

bool StoryTasks::isPaid() const {
    constexpr int isOpen = int(QuestState::Unassigned) | int(QuestState::Active) | int(QuestState::CanBeDone);
    // The states are bits, so one mask covers the three that come before payment. As the current
    // quest is never Abandoned, what remains is paid but not yet finished. An Unassigned or Active
    // quest is neither open nor paid.
    return current() && !QuestLog::isQuestInStateMask(current()->name, isOpen);
}

bool StoryTasks::isOpen() const {
    return current() && QuestLog::getQuestState(current()->name) == QuestState::CanBeDone;
}

bool StoryTasks::canPay() const {
    auto quests = D::i<BaseQuestController>();
    // isOpen() comes first: it also makes sure that current() isn't null for the call after it.
    return isOpen() && quests->isAbleToComplete(quests->getQuest(current()->name));
}

bool StoryTasks::doIt() { return canPay() && D::i<BaseQuestController>()->makeQuest(current()->name); }

Ref<AbstractIsoStaticObject> StoryTasks::thing() const {
    auto field = S::di<IsoFieldController>();
    if (!field || !current()) return {};
    return field->getIsoFieldObjectByName(current()->thing).as<AbstractIsoStaticObject>();
}

// Where the player left it.
Steplet StoryTasks::goOn() {
    // Finishing may start a lesson, so it waits until both the field and the story of the lobby
    // are ready.
    while (!S::di<IsoFieldController>()->isInitialized() || !ILobbyStory::instance()->isReady())
        co_yield nullptr;
    // A quest that reached this state before the subscription in onCreate raised no event here, so
    // it is caught up with now.
    if (current() && QuestLog::getQuestState(current()->name) == QuestState::ReadyToBeAbandoned)
        finish(*current());
}

void StoryTasks::onQuestStateChanged(const QuestStateChanged& event) {
    auto quest = std::ranges::find(story_->quests, event.questName, &Quest::name);
    // The event tells of any quest; those outside the story list are ignored.
    if (quest != story_->quests.end() && event.questState == QuestState::ReadyToBeAbandoned) finish(*quest);
}

void StoryTasks::finish(const Quest& quest) const {
    D::i<BaseQuestController>()->abandonQuest(quest.name);
    auto lesson = S::di<SelectUIChangeTutorial>();
    // The lesson is about changing the look of a thing, so only quests with a choice start it.
    if (quest.choice && lesson && lesson->canBeShown()) lesson->startTutorial();
}

}
