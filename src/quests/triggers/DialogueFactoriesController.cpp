/*
 * Turns quest models into triggers and hands them to DialogueEventManagerListener. The first batch
 * waits in a steplet for the user data and the lobby; later ones come with new models, new
 * progress or the news of a single quest. All of them pass through createTriggersForQuest, which
 * remembers the names it has handled, so the batches may overlap without making a trigger twice.
 */
#include "quests/triggers/DialogueFactoriesController.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "data/gem/CommonGEManager.h"
#include "dialogue/database/ConversationModel.h"
#include "dialogue/database/Transition.h"
#include "dialogue/database/UserDataBinder.h"
#include "quests/model/QuestFocusGroup.h"
#include "quests/triggers/ConversationTriggerFactory.h"
#include "quests/triggers/DialogueEventManagerListener.h"
#include "quests/triggers/NotScriptletQuestTrigger.h"

namespace game {

DESCRIBE(DialogueFactoriesController) { d.base<Scriptlet>().implements<IStartService>(); }

void DialogueFactoriesController::make() {
    ComponentProvider::registerComponent<DialogueFactoriesController>(this);
}

Steplet DialogueFactoriesController::createInLobby() {
    // The binder is looked up again in each round, as it may be registered only after this has
    // started.
    for (auto binder = D::i<UserDataBinder>();
         !binder || !binder->isInited() || SceneLoaderManager::activeSceneType() != SceneType::Lobby;
         binder = D::i<UserDataBinder>())
        co_yield nullptr;
    updateAllTriggers();
    // Set only once the first triggers exist: LobbyStory::isReady relies on it, and onNewProgress
    // does nothing before.
    initialized_ = true;
    if (auto manager = D::i<AbstractGEManager>().as<CommonGEManager>()) // a day may come later
        manager->onModelsUpdated.add({this, &DialogueFactoriesController::updateAllTriggers});
}

void DialogueFactoriesController::updateAllTriggers() {
    for (auto& quest : D::i<AbstractGEManager>()->getModelManager()->getModels<QuestModel>())
        if (canAppearSoon(*quest)) createTriggersForQuest(quest);
}

bool DialogueFactoriesController::isAbandoned(const QuestModel& quest) {
    return quest.questUserData()->questState() == QuestState::Abandoned;
}
bool DialogueFactoriesController::isAppeared(const QuestModel& quest) {
    return quest.questUserData()->questState() != QuestState::Unassigned && !isAbandoned(quest);
}

// A part of a larger quest is judged by the transitions of its parent, others by their own. One
// source that has appeared is enough. Failing that, a part needs a parent that has appeared, and a
// quest without parent needs all its sources abandoned. With no transitions at all that holds too,
// which lets the very first quests in.
bool DialogueFactoriesController::canAppearSoon(const QuestModel& quest) {
    if (isAbandoned(quest)) return false;
    if (isAppeared(quest)) return true;
    auto parent = quest.parentQuest.lock();
    auto& transitions = parent ? parent->parentTransitions : quest.parentTransitions;
    auto isBefore = [](auto test) {
        return [test](auto& transition) {
            auto source = transition->sourceQuest.lock();
            // A source that no longer exists passes neither test.
            return source && test(*source);
        };
    };
    if (std::ranges::any_of(transitions, isBefore(isAppeared))) return true;
    return parent ? isAppeared(*parent) : std::ranges::all_of(transitions, isBefore(isAbandoned));
}

void DialogueFactoriesController::createTriggersForQuestAndChildren(const std::string& questName, int depth) {
    auto quest = D::i<AbstractGEManager>()->getModelManager()->getModel<QuestModel>(questName);
    if (!quest) return;
    createTriggersForQuest(quest);
    for (auto& part : quest->subQuests)
        if (auto model = part.lock()) createTriggersForQuest(model);
    // With a depth of 2, the quest, its successors and theirs get triggers, each with its direct
    // parts. The countdown also ends the recursion if transitions form a circle.
    if (depth < 1) return;
    for (auto& transition : quest->childTransitions)
        if (auto next = transition->destinationQuest.lock())
            createTriggersForQuestAndChildren(next->name(), depth - 1);
}

void DialogueFactoriesController::createTriggersForQuest(const std::shared_ptr<QuestModel>& quest) {
    // The group is tested before the name is inserted; a quest outside it is thus not marked as
    // handled, and a later pass can still take it.
    if (!quest->hasFocusGroup(QuestFocusGroup::id()) ||
        !createdTriggersForQuests_.insert(quest->name()).second)
        return;
    auto listener = D::i<DialogueEventManagerListener>();
    auto trigger = std::make_shared<NotScriptletQuestTrigger>(quest);
    if (trigger->trackingEvent.eventName().empty())
        DebugConsole::log(quest->name() + " waits for no event, so it never comes", LogType::Error);
    listener->addNewTrigger(trigger);
    for (auto& link : quest->conversationLinks) createConversationTrigger(*link);
}

void DialogueFactoriesController::createConversationTrigger(const ConversationLink& link) const {
    auto model = link.conversation.lock();
    if (!model) return;
    auto trigger = D::i<ConversationTriggerFactory>()->createTrigger();
    trigger->conversation = model->name();
    trigger->trackingEvent = model->event_;
    trigger->condition = model->conversationCondition;
    // Replaces the quest conditions that came with the conversation, while the rest of its
    // condition stays. A conversation linked to two states gets two triggers, one for each.
    trigger->condition.questConditions = {{link.linkedTo, int(link.questState)}};
    D::i<DialogueEventManagerListener>()->addNewTrigger(trigger);
}

}
