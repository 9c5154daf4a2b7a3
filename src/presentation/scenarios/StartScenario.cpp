#include "presentation/scenarios/StartScenario.h"

#include "core/eventbus/GameEventNames.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/LvlUserData.h"
#include "presentation/scenarios/PlayerWallet.h"

namespace game {

DESCRIBE(StartScenario) { d.base<LevelScenario>(); }

// Until it is won the level counts as failed.
void StartScenario::Loaded() {
    auto level = inGameCycleController->CurrentLvl();
    auto changes = LvlUserData::createLvlStateModification(level->Id, LvlUserData::LVL_STATE_FAILED);
    PlayerWallet::Apply(changes);
    if (auto passer = LobbyToInGamePasser::Instance()) passer->LastAppliedLevelStartModifications = changes;
    inGameCycleController->FinishStepEvent.add({this, &StartScenario::onFirstStep});
}

void StartScenario::onFirstStep() {
    inGameCycleController->FinishStepEvent.remove({this, &StartScenario::onFirstStep});
    isPlaying_ = true;
    auto args = levelArgs();
    auto episode = inGameCycleController->CurrentLvl()->Episode();
    args->SetArg(StartScenarioEvents::StartLvl::Args::episodeTitle, episode ? episode->Name() : "");
    notify(StartScenarioEvents::StartLvl::name, args);
    loseLife();
    ScenarioCompleted.raise();
}

void StartScenario::loseLife() {
    auto life = PlayerWallet::Of("life");
    if (!life || life->IsInfinited()) return;
    auto changes = life->CreateeModificationsOnSkillUsing();
    PlayerWallet::Apply(changes);
    tookLife_ = true;
    if (auto passer = LobbyToInGamePasser::Instance())
        std::ranges::copy(changes, std::back_inserter(passer->LastAppliedLevelStartModifications));
    using Event = StartScenarioEvents::StartMods;
    PlayerWallet::Notify(Event::name, Event::Args::itemId, "life", -1);
}

}
