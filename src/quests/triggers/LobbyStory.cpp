/*
 * Tells the lobby how the story stands, and sets it going when a lobby opens. The questions look
 * up their components on each call and answer no while one is missing. onLobbyStarted does not
 * test for them, so isReady should hold before it is called.
 */
#include "quests/triggers/LobbyStory.h"

#include "core/registry/SceneComponentProvider.h"
#include "dialogue/Events.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/database/Transition.h"
#include "goods/claims/PlayerWallet.h"
#include "quests/model/QuestController.h"
#include "quests/triggers/ConversationQueue.h"
#include "quests/triggers/DialogueEventManagerListener.h"
#include "quests/triggers/DialogueFactoriesController.h"

namespace game {

DESCRIBE(LobbyStory) { d.implements<IStartService>().creates<IStartService>(); }

void LobbyStory::make() { ComponentProvider::registerComponent<ILobbyStory>(shared_from_this()); }

bool LobbyStory::isReady() const {
    auto triggers = D::i<DialogueFactoriesController>();
    return triggers && triggers->initialized();
}

bool LobbyStory::isAboutToSpeak() const {
    auto queue = S::di<ConversationQueue>();
    return queue && queue->isWaiting();
}

// One payable quest is enough. With 3 stars required, a balance of 3 ends the day and 2 does not.
bool LobbyStory::isDayEnding() const {
    auto quests = D::i<QuestController>();
    auto stars = PlayerWallet::of(PlayerWallet::starResource);
    return quests && stars &&
           std::ranges::any_of(quests->getAllQuestModelsByState(int(QuestState::CanBeDone)),
                               [&](auto& quest) {
                                   return isLastOfDay(*quest) && stars->balance() >= quest->requiredStars();
                               });
}

// Looks at direct successors only. A quest without any, or whose successors all lie at other
// locations, is the last.
bool LobbyStory::isLastOfDay(const QuestModel& quest) {
    return std::ranges::none_of(quest.childTransitions, [&](auto& transition) {
        auto next = transition->destinationQuest.lock();
        return next && next->location == quest.location;
    });
}

// The news of no quest in particular: whatever waits for any looks whether its time has come.
void LobbyStory::onLobbyStarted() {
    auto listener = D::i<DialogueEventManagerListener>();
    // Comes before the event, or triggers that fired on an earlier visit would not answer it.
    listener->rearmTriggers();
    GameEventsArgs::Args anyQuest;
    anyQuest["Type"] = std::string(QuestStateChanged::eventName);
    // Goes straight to the listener, so other subscribers of GameEventManager do not receive it.
    listener->onNext(QuestStateChanged::eventName, std::make_shared<GameEventsArgs>(nullptr, anyQuest));
    D::i<QuestController>()->tryFixBlockedQuests();
}

}
