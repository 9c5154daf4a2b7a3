/*
 * Passes the events of the game on to the triggers, those of quests first. While processing_ is
 * locked, an event is also stored, and the triggers that are not of quests see it after the lock
 * is gone, in order of arrival. Without a lock, a second pass over all triggers follows at once.
 */
#include "quests/triggers/DialogueEventManagerListener.h"

#include "core/registry/ComponentProvider.h"
#include "dialogue/Events.h"
#include "dialogue/database/UserDataBinder.h"
#include "quests/model/QuestSceneManager.h"
#include "quests/triggers/DialogueFactoriesController.h"
#include "quests/triggers/NotScriptletQuestTrigger.h"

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

void DialogueEventManagerListener::onNext(const std::string& id,
                                          const std::shared_ptr<GameEventsArgs>& args) {
    // Such events are dropped, not stored for later.
    if (!args || !QuestSceneManager::currentSceneIsQuestScene()) return;
    auto* quest = args->getArg("questName").peek<std::string>();
    // Must come before show, so that the triggers made here already see this event.
    if (quest && id == QuestStateChanged::eventName)
        D::i<DialogueFactoriesController>()->createTriggersForQuestAndChildren(*quest);
    show(id, *args, Kind::Quests);
    if (processing_.isLocked())
        eventsAwaiting_.push_back({id, args});
    else
        show(id, *args, Kind::All);
}

// The latest first. What fires may add others. Many events have a type beside their name, which several share.
void DialogueEventManagerListener::show(const std::string& id, const GameEventsArgs& event, Kind kind) const {
    auto binder = D::i<UserDataBinder>();
    if (!binder || !binder->isInited()) return;
    auto* type = event.getArg("Type").peek<std::string>();
    // The loop runs over a reversed copy, because a push_back into triggers_ would invalidate its
    // iterators. A trigger added meanwhile is not part of this pass.
    for (auto& trigger : std::vector(triggers_.rbegin(), triggers_.rend())) {
        bool isOfQuest = std::dynamic_pointer_cast<NotScriptletQuestTrigger>(trigger) != nullptr;
        if (kind != Kind::All && isOfQuest != (kind == Kind::Quests)) continue;
        std::string awaited = trigger->trackingEvent.eventName();
        // An event with the id "A" and the type "B" reaches triggers that await either. An empty
        // name matches nothing.
        if (!awaited.empty() && (awaited == id || (type && awaited == *type))) trigger->processEvent(event);
    }
}

void DialogueEventManagerListener::showAwaiting() {
    // The list is emptied before the loop, so an event stored meanwhile goes into a fresh list and
    // does not disturb the iteration.
    for (auto& [id, event] : std::exchange(eventsAwaiting_, {})) show(id, *event, Kind::Conversations);
}

}
