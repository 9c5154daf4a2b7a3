#include "level/session/LobbyToInGamePasser.h"

#include "core/eventbus/GameEventManager.h"
#include "core/eventbus/GameEventNames.h"
#include "core/registry/ComponentProvider.h"
#include "models/catalogue/LvlModel.h"

namespace game {

std::shared_ptr<LobbyToInGamePasser> LobbyToInGamePasser::Instance() {
    auto passer = D::I<LobbyToInGamePasser>();
    return passer ? passer->shared_from_this() : nullptr;
}

void LobbyToInGamePasser::Init() {
    auto events = D::I<GameEventManager>();
    for (auto* result : {WinScenarioEvents::Win::name, LoseScenarioEvents::Lose::name,
                         LoseScenarioEvents::PrematureExit::name})
        events->Subscribe(this, result);
}

std::string LobbyToInGamePasser::LastRunnedLvlTitle() const {
    return LastRunnedLvl ? LastRunnedLvl->Title() : "";
}

void LobbyToInGamePasser::Reset() {
    Targetlvl = nullptr;
    lastResult_ = nullptr;
}

void LobbyToInGamePasser::OnNext(const std::string& eventId, const std::shared_ptr<GameEventsArgs>& args) {
    lastResult_ = args ? std::make_shared<GameEventsArgs>(*args) : std::make_shared<GameEventsArgs>();
    lastResult_->SetArg("eventId", eventId);
}

}
