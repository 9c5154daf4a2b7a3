/*
 * Brings the events of the game to the dialogue triggers while the lobby is the active scene.
 * Triggers of quests are shown an event at once; the others have to wait while processing_ is
 * locked, and its release shows them what has gathered. An event reaches only triggers of its own
 * type.
 */
#include "story/quests/triggers/DialogueEventManagerListener.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "story/dialogue/Events.h"
#include "story/dialogue/database/UserDataBinder.h"
#include "story/quests/triggers/DialogueFactoriesController.h"
#include "story/quests/triggers/NotScriptletQuestTrigger.h"

namespace game {

DESCRIBE(DialogueEventManagerListener) { d.base<Scriptlet>().implements<IStartService>(); }

void DialogueEventManagerListener::make() {
    ComponentProvider::registerComponent<DialogueEventManagerListener>(this);
    D::i<GameEventManager>()->subscribe(this, GameEventManager::allEvents);
    processing_.changed.add({this, [this](bool isLocked) {
                                 if (!isLocked) showAwaiting();
                             }});
}

void DialogueEventManagerListener::addNewTrigger(std::shared_ptr<NotScriptletTrigger> trigger) {
    triggers_.push_back(std::move(trigger));
}

void DialogueEventManagerListener::rearmTriggers() {
    for (auto& trigger : triggers_) trigger->rearm();
}

void DialogueEventManagerListener::onNext(const std::string&, const std::shared_ptr<GameEventsArgs>& args) {
    auto* type = args ? args->getArg("Type").peek<std::string>() : nullptr;
    // An event without a type, or one from outside the lobby, is dropped and not kept for later.
    if (!type || SceneLoaderManager::activeSceneType() != SceneType::Lobby) return;
    auto* quest = args->getArg("questName").peek<std::string>();
    // The triggers of the quest and its children are made first, so that they are there to see
    // this very event.
    if (quest && *type == QuestStateChanged::eventName)
        D::i<DialogueFactoriesController>()->createTriggersForQuestAndChildren(*quest);
    show(*args, Kind::Quests);
    if (processing_.isLocked())
        eventsAwaiting_.push_back(args);
    else
        show(*args, Kind::All);
}

// The latest first. What fires may add others.
void DialogueEventManagerListener::show(const GameEventsArgs& event, Kind kind) const {
    auto binder = D::i<UserDataBinder>();
    // Until the user data is bound no trigger is shown anything, and the event is not kept here.
    if (!binder || !binder->isInited()) return;
    std::string type = event.getArg("Type").as<std::string>();
    // Walks a copy, so a trigger added on the way does not upset the loop and is not part of this
    // pass.
    for (auto& trigger : std::vector(triggers_.rbegin(), triggers_.rend())) {
        bool isOfQuest = std::dynamic_pointer_cast<NotScriptletQuestTrigger>(trigger) != nullptr;
        // Kind::Quests lets only triggers of quests through, Kind::Conversations only the others.
        if (kind != Kind::All && isOfQuest != (kind == Kind::Quests)) continue;
        if (trigger->getEventTypeString() == type) trigger->processEvent(event);
    }
}

void DialogueEventManagerListener::showAwaiting() {
    // The list is emptied before it is walked, so what arrives meanwhile starts a new one. The
    // lock is not looked at again between two events.
    for (auto& event : std::exchange(eventsAwaiting_, {})) show(*event, Kind::Conversations);
}

}
