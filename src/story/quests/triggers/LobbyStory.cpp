/*
 * Answers whether the story is ready and whether it is about to speak, and sets the triggers going
 * when the lobby starts.
 */
#include "story/quests/triggers/LobbyStory.h"

#include "core/registry/SceneComponentProvider.h"
#include "story/dialogue/Events.h"
#include "story/quests/model/QuestController.h"
#include "story/quests/triggers/ConversationQueue.h"
#include "story/quests/triggers/DialogueEventManagerListener.h"
#include "story/quests/triggers/DialogueFactoriesController.h"

namespace game {

DESCRIBE(LobbyStory) { d.implements<IStartService>().creates<IStartService>(); }

void LobbyStory::make() { ComponentProvider::registerComponent<ILobbyStory>(shared_from_this()); }

bool LobbyStory::isReady() const {
    auto triggers = D::i<DialogueFactoriesController>();
    return triggers && triggers->initialized();
}

bool LobbyStory::isAboutToSpeak() const {
    // A scene without a queue has nothing waiting to be said.
    auto queue = S::di<ConversationQueue>();
    return queue && queue->isWaiting();
}

// The news of no quest in particular: whatever waits for any looks whether its time has come.
void LobbyStory::onLobbyStarted() {
    auto listener = D::i<DialogueEventManagerListener>();
    // Rearmed before the news goes out, so that they are ready to answer it.
    listener->rearmTriggers();
    GameEventsArgs::Args anyQuest;
    // No questName is put in, so onNext makes no new triggers for it, yet shows it to those of
    // this type. The lobby must already be the active scene, or onNext drops the news.
    anyQuest["Type"] = std::string(QuestStateChanged::eventName);
    listener->onNext(QuestStateChanged::eventName, std::make_shared<GameEventsArgs>(nullptr, anyQuest));
    D::i<QuestController>()->tryFixBlockedQuests();
}

}
