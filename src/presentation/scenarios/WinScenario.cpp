/*
 * Leads from the reached goals to the next level or the lobby, each stage starting the next
 * through a callback. The moves left are noted first; the win is then reported and paid for, the
 * board hidden, and the popup opened once bubbles are gone and the wallet is saved. After it come
 * a popup of some mechanic, free boosts and the exit. Rewards are booked before anything is shown,
 * so the popups only display what the player already has.
 */
#include "presentation/scenarios/WinScenario.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Player.h"
#include "data/userdata/DelayedChanges.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "goods/claims/PlayerWallet.h"
#include "level/bubbles/BlobManager.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/popups/MechanicPopupsProvidersContainer.h"
#include "presentation/popups/WinPopup.h"
#include "presentation/scenarios/BasePreWinAnimation.h"
#include "presentation/scenarios/FreeBoostersScenario.h"
#include "presentation/scenarios/StartScenario.h"

namespace game {

DESCRIBE(WinScenario) {
    d.base<LevelScenario>();
    d.field("WinPopupResource", &WinScenario::winPopupResource).tag("names", "popups");
}

// The show after it makes bonuses of them.
void WinScenario::onTargetCompleted() {
    // Moves go first; a level without them counts its first resource. With no resources movesLeft_
    // stays empty, and giveRewards takes it as 0.
    auto& resources = inGameCycleController->currentInGameResources();
    if (auto* moves = InGameResource::movesOf(resources))
        movesLeft_ = moves->amount();
    else if (!resources.empty())
        movesLeft_ = resources[0]->amount();
}

void WinScenario::onGameWin() {
    if (isTrial()) return goToLobby();
    auto level = inGameCycleController->currentLvl();
    // isComplete is asked before giveRewards books this win, so it tells the state before it.
    LevelWon news{levelFacts(), level->lvlUD() && !level->lvlUD()->isComplete()};
    news.movesLeft = movesLeft_;
    {
        // The block ends the lock before the viral scenarios run. Without DelayedChanges the lock
        // is an empty one.
        auto changes = D::i<DelayedChanges>();
        Lock together = changes ? changes->lock() : Lock(); // with what events count
        notify(news);
        giveRewards();
    }
    // The list is emptied before the loop, so none runs twice, and a scenario that adds another
    // doesn't disturb the iteration.
    for (auto& scenario : std::exchange(viralScenarios_, {})) scenario();
    // A forced result is still reported and paid for, but gets neither animation nor popup.
    if (inGameCycleController->forcedInGameResult()) return goToLobby();
    auto animation = Scenes::find<BasePreWinAnimation>();
    Tween::call(node(), animation ? animation->hideIngameParts() : 0, {this, &WinScenario::showWinPopup});
}

// The game may end in the background: a level whose goals are reached is won before, without the rest of its show.
void WinScenario::onPause(bool isPaused) {
    // Coming back from the background needs nothing, and before a session is set there is nothing
    // to win.
    if (!isPaused || !inGameCycleController) return;
    GameResult result = inGameCycleController->currentGameResult();
    bool isReached = result == GameResult::unknown && inGameCycleController->areGoalsReached();
    // Two cases go on: the goals are reached but no result is set yet, or the show before the win
    // is already running.
    if (!isReached && result != GameResult::preWin) return;
    inGameCycleController->winToWin();
    // Saved at once, because the system may end a program in the background without another word.
    if (auto player = Player::data()) player->saveNow();
}

// All in one list: whenever the program ends, the level is won and paid for, or neither.
void WinScenario::giveRewards() {
    auto level = inGameCycleController->currentLvl();
    auto changes = RuxaLevelManager::createCompletionModifications(level);
    if (level->lvlUD())
        std::ranges::copy(level->lvlUD()->createScoreModification(movesLeft_.value_or(0)),
                          std::back_inserter(changes));
    if (auto providers = D::i<IRewardProvidersContainer>())
        rewards_ = providers->getAndApplyAllRewards(IRewardProvider::GameState::Win, changes);
    auto life = PlayerWallet::of("life");
    auto start = node()->get<StartScenario>();
    // Only a life that this start took comes back. Who began with endless lives gets none, even if
    // these have run out since.
    bool isLifeBack = life && !life->isInfinited() && start && start->playerLifesWereDecreased();
    if (isLifeBack) std::ranges::copy(life->createModificationByValue(1), std::back_inserter(changes));
    PlayerWallet::apply(changes);
    // Told only after the changes are applied.
    for (auto& reward : rewards_) notify(LevelRewarded(reward.name, reward.count));
    if (isLifeBack) notify(LevelRewarded("life", 1));
}

// Calls itself again through the event until no bubble is active. Each call first takes back its
// own subscription, so there is at most one and the popup isn't opened by a later bubble.
void WinScenario::showWinPopup() {
    auto bubbles = S::di<BlobManager>();
    if (bubbles) bubbles->activeBlobAmountChanged.remove({this, &WinScenario::showWinPopup});
    if (bubbles && bubbles->activeBlobAmount() > 0)
        return bubbles->activeBlobAmountChanged.add({this, &WinScenario::showWinPopup});
    auto& show = *inGameCycleController.as<FMInGameCycleController>()->preWin();
    // What exceeds the multiplied base reward came from the show: a total of 50 with a base of 10
    // and a multiplier of 3 leaves 20. A negative rest is passed on as 0.
    int gold = show.totalReward(), fromShow = gold - show.baseReward() * show.totalMultiplier();
    auto setUp = [level = inGameCycleController->currentLvl(), gold, fromShow,
                  rewards = rewards_](const Ref<Popup>& popup) {
        popup.as<WinPopup>()->setUpWinPopup(level, gold, std::max(0, fromShow));
        popup.as<WinPopup>()->showRewards(rewards);
    };
    // The popup may open later than this call, so setUp holds its own copies of level, gold and
    // rewards.
    PlayerWallet::whenSaved({this, [=, this] {
                                 open(winPopupResource, setUp, {this, &WinScenario::onWinPopupClosed});
                             }});
}

void WinScenario::onWinPopupClosed(const Ref<Popup>& popup) {
    auto winPopup = popup.as<WinPopup>();
    playsOn_ = winPopup && winPopup->isNextLvlRequest();
    auto others = D::i<MechanicPopupsProvidersContainer>();
    std::string name = others ? others->getMechanicPopupName(IMechanicPopupProvider::GameState::Win,
                                                             *inGameCycleController->currentLvl())
                              : "";
    // Both ways end in giveBoosts, so a missing popup doesn't stop the exit.
    name.empty() ? giveBoosts() : open(name, {}, {this, &WinScenario::giveBoosts});
}

void WinScenario::giveBoosts() {
    auto gifts = node()->get<FreeBoostersScenario>();
    gifts ? gifts->run({this, &WinScenario::leave}) : leave();
}

void WinScenario::leave() {
    notify(WonLevelClosed{levelFacts()});
    inGameCycleController->finishGame();
    auto scenes = D::i<IGameSceneLoader>();
    // Without a scene loader even a wish for the next level ends in the lobby.
    if (playsOn_ && scenes)
        play(scenes->nextLevel());
    else
        goToLobby();
}

}
