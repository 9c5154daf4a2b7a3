#include "presentation/scenarios/LevelScenario.h"

#include "core/eventbus/GameEventManager.h"
#include "core/eventbus/GameEventNames.h"
#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "level/session/IGameSceneLoader.h"
#include "models/catalogue/LvlUserData.h"
#include "presentation/popups/ChoicePopup.h"
#include "presentation/popups/LosePopup.h"
#include "presentation/popups/PreLosePopup.h"
#include "presentation/popups/WinPopup.h"
#include "presentation/scenarios/BasePreWinAnimation.h"
#include "presentation/scenarios/PlayerWallet.h"

namespace game {

DESCRIBE(LevelScenario) {
    d.base<Scriptlet>();
    d.call("displayPreExitPopup", &LevelScenario::displayPreExitPopup);
}

void LevelScenario::Init(Ref<FMInGameCycleController> session) {
    session_ = std::move(session);
    session_->FinishStepEvent.add({this, &LevelScenario::onFirstStep});
    session_->CurrentGameResultChangeEventHandler.add({this, &LevelScenario::onResult});
    backButton_ = node()->add<BackButtonReceiver>();
    backButton_->Setup({this, &LevelScenario::takeBackButton});
}

void LevelScenario::takeBackButton() {
    backButton_->Register();
    displayPreExitPopup();
}

void LevelScenario::onFirstStep() {
    if (std::exchange(isStarted_, true)) return;
    PlayerWallet::Apply(
        LvlUserData::createLvlStateModification(session_->CurrentLvl()->Id, LvlUserData::LVL_STATE_FAILED));
    auto life = PlayerWallet::Of("life");
    if (life && !life->IsInfinited()) {
        PlayerWallet::Add("life", -1);
        notify(StartScenarioEvents::StartMods::name);
    }
    notify(StartScenarioEvents::StartLvl::name);
}

void LevelScenario::onResult(GameResult, GameResult now) {
    if (now == GameResult::win) onWin();
    if (now == GameResult::preLoss) onPreLose();
    if (now == GameResult::loss) onLoss();
}

void LevelScenario::onWin() {
    notify(WinScenarioEvents::Win::name);
    auto level = session_->CurrentLvl();
    PlayerWallet::Apply(LvlUserData::createLvlStateModification(level->Id, LvlUserData::LVL_STATE_COMPLETED));
    auto life = PlayerWallet::Of("life");
    if (isStarted_ && life && !life->IsInfinited()) {
        PlayerWallet::Add("life", 1);
        notify(WinScenarioEvents::WinRewards::name);
    }
    auto animation = Scenes::find<BasePreWinAnimation>();
    Tween::call(node(), animation ? animation->HideIngameParts() : 0, {this, &LevelScenario::showWinPopup});
}

void LevelScenario::showWinPopup() {
    auto level = session_->CurrentLvl();
    int gold = session_->PreWin()->TotalReward();
    open(
        "levelCompleteStarPopup",
        [=](const Ref<Popup>& popup) { popup.as<WinPopup>()->SetUpWinPopup(level, gold); },
        &LevelScenario::onWinPopup);
}

void LevelScenario::onWinPopup(const Ref<Popup>& popup) {
    session_->finishGame();
    auto scenes = D::I<IGameSceneLoader>();
    auto next = scenes ? scenes->NextLevel() : nullptr;
    auto winPopup = popup.as<WinPopup>();
    if (winPopup && winPopup->IsNextLvlRequest() && next)
        play(next);
    else if (scenes)
        scenes->LoadLobby();
}

void LevelScenario::onPreLose() {
    if (session_->CurrentLvl()->calcLvlNumber() <= MAX_NO_PRELOSE_NUM) return session_->finishGame();
    ++preloseCounter_;
    open("PreLosePopup",
         {this,
          [this](const Ref<Popup>& popup) { popup.as<PreLosePopup>()->Setup(*session_, preloseCounter_); }},
         &LevelScenario::onPreLosePopup);
}

void LevelScenario::onPreLosePopup(const Ref<Popup>& popup) {
    auto prelose = popup.as<PreLosePopup>();
    if (prelose && prelose->GetPreLoseController()->IsOverchargingInGameResource()) return;
    notify(LoseScenarioEvents::ClickOnCloseBtnOnPreLosePopup::name);
    session_->finishGame();
}

void LevelScenario::onLoss() {
    notify(LoseScenarioEvents::Lose::name);
    auto scenes = D::I<IGameSceneLoader>();
    if (isLeaving_) {
        if (scenes) scenes->LoadLobby();
    } else {
        open("LosePopup",
             {this, [this](const Ref<Popup>& popup) { popup.as<LosePopup>()->Setup(*session_); }},
             &LevelScenario::onLosePopup);
    }
}

void LevelScenario::onLosePopup(const Ref<Popup>& popup) {
    auto lose = popup.as<LosePopup>();
    if (lose && lose->IsReplayRequest())
        play(session_->CurrentLvl());
    else if (auto scenes = D::I<IGameSceneLoader>())
        scenes->LoadLobby();
}

void LevelScenario::displayPreExitPopup() {
    if (session_->CurrentInGameState() != InGameState::resumed ||
        session_->CurrentGameResult() != GameResult::unknown)
        return;
    open("ExitPopup",
         ChoicePopup::Texts(
             {Localization::Get(isStarted_ ? "leave_costs_life" : "leave_free"), isStarted_ ? "-1" : ""}),
         &LevelScenario::onExitPopup);
}

void LevelScenario::onExitPopup(const Ref<Popup>& popup) {
    if (ChoicePopup::AnswerOf(popup) != "leave") return;
    notify(LoseScenarioEvents::PrematureExit::name);
    isLeaving_ = true;
    session_->finishGame();
}

void LevelScenario::open(const std::string& name, Action<Ref<Popup>> opened,
                         void (LevelScenario::*closed)(const Ref<Popup>&)) {
    auto popups = D::I<IPopupManager>();
    if (!popups) return;
    Action<std::string> aborted{this,
                                [this, closed] { (this->*closed)(nullptr); }}; // as if it had been closed
    popups->OpenPopup(name, {.opened = std::move(opened), .closed = {this, closed}, .aborted = aborted});
}

// Without a life for it the way leads to the lobby, where the player sees when the next one comes.
void LevelScenario::play(std::shared_ptr<LvlModel> level) {
    auto scenes = D::I<IGameSceneLoader>();
    if (scenes && !scenes->LoadLevel(level, false)) scenes->LoadLobby();
}

void LevelScenario::notify(const char* event) {
    auto events = D::I<GameEventManager>();
    if (!events) return;
    auto level = session_->CurrentLvl();
    auto args = std::make_shared<GameEventsArgs>();
    args->SetArg("lvlTitle", level->Title());
    args->SetArg("lvlId", level->Id);
    args->SetArg("progress", session_->Progress());
    args->SetArg("difficulty", level->InGame()->DifficultLevel());
    args->SetArg("amount", 1);
    if (auto episode = level->Episode()) args->SetArg("episodeName", episode->Name());
    std::string number;
    for (auto& resource : session_->CurrentInGameResources())
        if (resource->isEnded()) {
            args->SetArg(LoseScenarioEvents::Args::reason + number, resource->inGameResorceModel->Type);
            number = number.empty() ? "1" : std::to_string(std::stoi(number) + 1);
        }
    events->Notify(event, args);
}

}
