/*
 * Books a level's start in two stages: loading stores it as failed, and the first finished step
 * reports the start, counts a try and takes a life. A trial never subscribes to that step, so it
 * skips both stages.
 */
#include "presentation/scenarios/StartScenario.h"

#include "goods/claims/PlayerWallet.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/LvlUserData.h"

namespace game {

DESCRIBE(StartScenario) { d.base<LevelScenario>(); }

// Until it is won the level counts as failed.
void StartScenario::loaded() {
    if (isTrial()) return;
    auto level = inGameCycleController->currentLvl();
    auto changes = LvlUserData::createLvlStateModification(level->id, LvlUserData::LVL_STATE_FAILED);
    PlayerWallet::apply(changes);
    // Replaces the list of an earlier start; loseLife appends to it.
    if (auto passer = LobbyToInGamePasser::instance()) passer->lastAppliedLevelStartModifications = changes;
    inGameCycleController->finishStepEvent.add({this, &StartScenario::onFirstStep});
}

void StartScenario::onFirstStep() {
    // Later steps must not count as another start.
    inGameCycleController->finishStepEvent.remove({this, &StartScenario::onFirstStep});
    isPlaying_ = true;
    LevelEvent facts = levelFacts();
    notify(LevelStarted{facts, facts.episodeName});
    if (auto data = inGameCycleController->currentLvl()->lvlUD())
        PlayerWallet::apply(data->createTryModification());
    loseLife();
    scenarioCompleted.raise();
}

void StartScenario::loseLife() {
    auto life = PlayerWallet::of("life");
    // Here tookLife_ stays false, and WinScenario then gives no life back.
    if (!life || life->isInfinited()) return;
    auto changes = life->createModificationsOnSkillUsing();
    PlayerWallet::apply(changes);
    tookLife_ = true;
    if (auto passer = LobbyToInGamePasser::instance())
        std::ranges::copy(changes, std::back_inserter(passer->lastAppliedLevelStartModifications));
    notify(LevelPaid("life", -1));
}

}
