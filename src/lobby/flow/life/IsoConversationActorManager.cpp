/*
 * Passes the wishes of a dialogue on to the people of the field, who are looked up by name for
 * each call. Cancelling and resetting report whether the person was found; the end of a bark frees
 * them and asks for their place to be saved.
 */
#include "lobby/flow/life/IsoConversationActorManager.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "lobby/world/objects/IsoSaveManager.h"
#include "story/dialogue/ports/IIdleManager.h"

namespace game {

DESCRIBE(IsoConversationActorManager) { d.base<Scriptlet>().implements<IConversationActorManager>(); }

void IsoConversationActorManager::onCreate() {
    SceneComponentProvider::registerComponent<IConversationActorManager>(this);
}

namespace {

Ref<IsoAlive> personNamed(const std::string& name) {
    auto field = S::di<IsoFieldController>();
    return field ? field->getIsoFieldObjectByName(name).as<IsoAlive>() : nullptr;
}

}

// On false nobody takes onIdle, so it won't be called and the caller has to go on without it.
bool IsoConversationActorManager::cancelAction(const std::string& actorName, Action<> onIdle) {
    auto person = personNamed(actorName);
    if (person) person->cancelAction(std::move(onIdle));
    return bool(person);
}

// Drops the rest of the sequence as well as the current action, and tells nobody when it is done.
bool IsoConversationActorManager::resetActions(const std::string& actorName) {
    auto person = personNamed(actorName);
    if (!person) return false;
    person->clearCurrentActionSequence();
    person->cancelAction({});
    return true;
}

void IsoConversationActorManager::onEndBarkConversation(const std::string& actorName) {
    auto idles = S::di<IIdleManager>();
    if (!idles) return;
    // Asked first, because IsoIdleManager logs an error when someone free is freed again.
    if (idles->isCharacterBusy(actorName)) idles->markFree(actorName);
    auto person = personNamed(actorName);
    if (!person) return DebugConsole::log("Failed to get character " + actorName, LogType::Error);
    if (auto saves = S::di<IsoSaveManager>()) saves->requestObjectSaving(person, true);
}

}
