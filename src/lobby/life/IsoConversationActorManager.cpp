#include "lobby/life/IsoConversationActorManager.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/lines/Subtitle.h"
#include "dialogue/ports/IIdleManager.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/IsoSaveManager.h"
#include "lobby/objects/IsoSpots.h"

namespace game {

DESCRIBE(IsoConversationActorManager) { d.base<Scriptlet>().implements<IConversationActorManager>(); }

void IsoConversationActorManager::onCreate() {
    SceneComponentProvider::registerComponent<IConversationActorManager>(this);
}

namespace {

constexpr float talkingDistance = 3; // in steps along the tiles

Ref<IsoFieldObject> objectNamed(const std::string& name) {
    auto field = S::di<IsoFieldController>();
    return field && !name.empty() ? field->getIsoFieldObjectByName(name) : nullptr;
}
// "site" is what is being built.
Ref<IsoFieldObject> placeNamed(const std::string& name) {
    auto field = S::di<IsoFieldController>();
    if (field && name == "site")
        for (auto& [thingName, object] : field->objects())
            if (auto thing = object.as<AbstractIsoStaticObject>(); thing && thing->isBuilding()) return thing;
    return objectNamed(name);
}

Ref<IsoAlive> personNamed(const std::string& name) { return objectNamed(name).as<IsoAlive>(); }

// Who works at a building site stands around it with the others.
std::optional<IsoSpots::Spot> spotAt(const IsoFieldObject& goal, const IsoAlive& person) {
    auto thing = dynamic_cast<const AbstractIsoStaticObject*>(&goal);
    return thing && thing->isBuilding() ? IsoSpots::freeSpotBeside(goal, person)
                                        : IsoSpots::freeSpotAt(goal, person);
}

}

bool IsoConversationActorManager::prepare(const std::string& actorName, const std::string& goal,
                                          Action<> onReady) {
    auto person = personNamed(actorName);
    if (!person) return false;
    auto target = placeNamed(goal);
    person->cancelAction({this, [this, person, target, onReady] {
                              person->stopOneShotRig({this, [this, person, target, onReady] {
                                                          if (target) return come(person, target, onReady);
                                                          onReady();
                                                      }});
                          }});
    return true;
}

void IsoConversationActorManager::come(const Ref<IsoAlive>& person, const Ref<IsoFieldObject>& goal,
                                       Action<> onReady) {
    auto partner = goal.as<IsoAlive>();
    auto meet = [person, partner, onReady] {
        if (partner) {
            person->lookAt(partner->isoPosition());
            partner->lookAt(person->isoPosition());
        }
        onReady();
    };
    float way = person->isoDistanceTo(goal->isoPosition());
    auto spot = spotAt(*goal, *person);
    bool isNear = partner && way > 1 && way <= talkingDistance && !person->isInLineAt(person->getTile());
    if (!spot || isNear) return meet();
    person->doActionSequence(spot->way(person->name, goal->name, {}), {},
                             {this, [meet](const Ref<IsoAlive>&, const IsoActionSequence&) { meet(); }});
}

bool IsoConversationActorManager::resetActions(const std::string& actorName) {
    auto person = personNamed(actorName);
    if (!person) return false;
    person->clearCurrentActionSequence();
    person->cancelAction({});
    return true;
}

void IsoConversationActorManager::onLine(const std::shared_ptr<Subtitle>& subtitle) {
    auto find = [](const std::shared_ptr<CharacterInfo>& info) {
        return info && !info->isPlayer() ? personNamed(info->nameInDatabase) : nullptr;
    };
    auto speaker = find(subtitle->speakerInfo), listener = find(subtitle->listenerInfo);
    if (listener) listener->onEntrySpoken(subtitle);
    if (speaker) speaker->onEntrySpoken(subtitle);
    if (speaker && subtitle->hasText())
        listener ? speaker->lookAt(listener->isoPosition()) : speaker->lookAtViewer();
}

void IsoConversationActorManager::onEndBarkConversation(const std::string& actorName) {
    auto person = personNamed(actorName);
    if (person) person->onEntrySpoken(nullptr);
    auto idles = S::di<IIdleManager>();
    if (!idles) return;
    if (idles->isCharacterBusy(actorName)) idles->markFree(actorName);
    if (!person) return DebugConsole::log("Failed to get character " + actorName, LogType::Error);
    if (auto saves = S::di<IsoSaveManager>()) saves->requestObjectSaving(person, true);
}

}
