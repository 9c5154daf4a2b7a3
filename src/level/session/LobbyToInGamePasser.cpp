/*
 * Registers itself as a component in make and listens there for the three ways a level ends: won,
 * lost or left. onNext stores the latest of these events, and wasLost reads it until reset or
 * onNewProgress clears it.
 */
#include "level/session/LobbyToInGamePasser.h"

#include "core/eventbus/GameEventManager.h"
#include "core/registry/ComponentProvider.h"
#include "level/Events.h"

namespace game {

std::shared_ptr<LobbyToInGamePasser> LobbyToInGamePasser::instance() {
    auto passer = D::i<LobbyToInGamePasser>();
    return passer ? passer->shared_from_this() : nullptr;
}

DESCRIBE(LobbyToInGamePasser) { d.implements<IStartService>().creates<IStartService>(); }

void LobbyToInGamePasser::make() {
    ComponentProvider::registerComponent<LobbyToInGamePasser>(shared_from_this());
    auto events = D::i<GameEventManager>();
    for (auto* result : {LevelWon::eventName, LevelLost::eventName, LevelLeft::eventName})
        events->subscribe(this, result);
}

std::string LobbyToInGamePasser::lastRunnedLvlTitle() const {
    return lastRunnedLvl ? lastRunnedLvl->title() : "";
}

bool LobbyToInGamePasser::wasLost() const {
    auto event = lastResult_ ? lastResult_->getArg("eventId").as<std::string>() : "";
    return event == LevelLost::eventName || event == LevelLeft::eventName;
}

void LobbyToInGamePasser::reset() {
    // The other choices of the lobby, such as targetSelector, startBoostUsage and the scenario
    // types, survive a reset.
    targetlvl = nullptr;
    lastResult_ = nullptr;
}

void LobbyToInGamePasser::onNext(const std::string& eventId, const std::shared_ptr<GameEventsArgs>& args) {
    // Works on a new object, because the id is written into it next and the sender's arguments are
    // shared. Null arguments become an empty set, so that the id is still kept.
    lastResult_ = args ? std::make_shared<GameEventsArgs>(*args) : std::make_shared<GameEventsArgs>();
    lastResult_->setArg("eventId", eventId);
}

}
