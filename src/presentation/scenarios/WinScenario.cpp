#include "presentation/scenarios/WinScenario.h"

#include "core/eventbus/GameEventNames.h"
#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/popups/MechanicPopupsProvidersContainer.h"
#include "presentation/popups/WinPopup.h"
#include "presentation/scenarios/BasePreWinAnimation.h"
#include "presentation/scenarios/PlayerWallet.h"
#include "presentation/scenarios/StartScenario.h"

namespace game {

DESCRIBE(WinScenario) {
    d.base<LevelScenario>();
    d.field("WinPopupResource", &WinScenario::WinPopupResource);
}

void WinScenario::OnGameWin() {
    auto level = inGameCycleController->CurrentLvl();
    auto args = levelArgs();
    args->SetArg(WinScenarioEvents::Win::Args::isFirstLevelComplete,
                 level->lvlUD() && !level->lvlUD()->isComplete());
    notify(WinScenarioEvents::Win::name, args);
    giveRewards();
    if (auto scenario = std::exchange(viralScenario_, {})) scenario();
    if (inGameCycleController->ForcedInGameResult()) return goToLobby();
    auto animation = Scenes::find<BasePreWinAnimation>();
    Tween::call(node(), animation ? animation->HideIngameParts() : 0, {this, &WinScenario::showWinPopup});
}

// All in one list: whenever the program ends, the level is won and paid for, or neither.
void WinScenario::giveRewards() {
    auto level = inGameCycleController->CurrentLvl();
    std::vector<std::pair<const char*, int>> rewards{{"gold", gold()}};
    auto life = PlayerWallet::Of("life");
    auto start = node()->get<StartScenario>();
    if (life && !life->IsInfinited() && start && start->PlayerLifesWereDecreased())
        rewards.emplace_back("life", 1);
    if (WinPopup::EarnsStar(*level)) rewards.emplace_back(PlayerWallet::StarResource, 1);

    auto changes = RuxaLevelManager::CreateCompletionModifications(level);
    for (auto& [resource, amount] : rewards)
        if (auto data = PlayerWallet::Of(resource))
            std::ranges::copy(data->CreateModificationByValue(amount), std::back_inserter(changes));
    PlayerWallet::Apply(changes);
    using Event = WinScenarioEvents::WinRewards;
    for (auto& [resource, amount] : rewards)
        PlayerWallet::Notify(Event::name, Event::Args::itemId, resource, amount);
}

int WinScenario::gold() const {
    return inGameCycleController.as<FMInGameCycleController>()->PreWin()->TotalReward();
}

void WinScenario::showWinPopup() {
    auto setUp = [level = inGameCycleController->CurrentLvl(), gold = gold()](const Ref<Popup>& popup) {
        popup.as<WinPopup>()->SetUpWinPopup(level, gold);
    };
    open(WinPopupResource, setUp, {this, &WinScenario::onWinPopupClosed});
}

void WinScenario::onWinPopupClosed(const Ref<Popup>& popup) {
    auto winPopup = popup.as<WinPopup>();
    playsOn_ = winPopup && winPopup->IsNextLvlRequest();
    auto others = D::I<MechanicPopupsProvidersContainer>();
    std::string name = others ? others->GetMechanicPopupName(IMechanicPopupProvider::GameState::Win,
                                                             *inGameCycleController->CurrentLvl())
                              : "";
    name.empty() ? leave() : open(name, {}, {this, &WinScenario::leave});
}

void WinScenario::leave() {
    notify(WinScenarioEvents::ClickOnNextLvlBtn::name, levelArgs());
    inGameCycleController->finishGame();
    auto scenes = D::I<IGameSceneLoader>();
    if (playsOn_ && scenes)
        play(scenes->NextLevel());
    else
        goToLobby();
}

}
